Console.WriteLine("Brambello");
