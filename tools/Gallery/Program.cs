Console.WriteLine("Nothing is on show yet.");
