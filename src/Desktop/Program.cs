/*
 * Parses the arguments, prints the help or runs the game, and turns bad input, a missing display
 * or a library that can't be loaded into one complaint and exit code 2.
 */
using System.Globalization;
using Nelvora.Desktop;
using Nelvora.Engine;
using Nelvora.Engine.Hosting;

// Set before parsing, so numbers are read alike under any system language.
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
catch (Exception error) when (error.GetBaseException() is DllNotFoundException missing)
{
    // The first line is advice for programmers, the second one is the system's own.
    var reason = missing.Message.Split('\n').ElementAtOrDefault(1)?.Replace(AppContext.BaseDirectory, "", StringComparison.Ordinal);
    Terminal.Complain($"a library can't be loaded: {reason ?? missing.Message}");
    return 2;
}
