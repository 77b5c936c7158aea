using System.Globalization;
using Nelvora.Desktop;
using Nelvora.Engine;
using Nelvora.Engine.Hosting;

CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
Terminal.Join();
try
{
    var options = Options.Parse(args);
    if (!options.ShowHelp)
        return GameProgram.Run(options);
    Console.WriteLine(Options.Help);
    return 0;
}
catch (Exception error) when (error is BadInputException or NoDisplayException)
{
    Terminal.Complain(error.Message);
    return 2;
}
