using System.Globalization;
using Nelvora.Desktop;
using Nelvora.Engine;

CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
try
{
    var options = Options.Parse(args);
    if (options.ShowHelp)
        Console.WriteLine(Options.Help);
    return 0;
}
catch (BadInputException error)
{
    Console.Error.WriteLine($"nelvora: {error.Message}");
    return 2;
}
