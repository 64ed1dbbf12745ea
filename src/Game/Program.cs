Console.WriteLine("There is nothing to play yet.");
