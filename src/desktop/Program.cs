Console.WriteLine("Wendmoor");
