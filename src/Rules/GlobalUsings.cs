global using Proto;
global using Proto.Config;
global using Proto.Player;
global using Proto.Player.Progress;
global using Area = Proto.Campaign.Types.Area;
global using GameModeType = Proto.GameplayConfig.Types.GameModeType;
global using Level = Proto.Campaign.Types.Level;
