Console.WriteLine("Brightoak");
