Console.WriteLine("The gate is still closed.");
