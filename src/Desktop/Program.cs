System.Console.WriteLine("Nelvora");
