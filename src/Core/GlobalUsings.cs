global using Quillfen.Nelvora.Foundation;
