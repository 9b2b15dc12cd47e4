using Brightoak.Content;
using Brightoak.Engine;

// Runs during the build: generates what the game shows in its first minutes.
App.CacheFolder = args[0];
Log.InitLogger();
PreparedFile.Write(args[1]);
