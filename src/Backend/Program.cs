System.Console.WriteLine("Nelvora backend");
