/*
 * Packs content if --pack comes with one or two more arguments, and otherwise runs the server
 * until it is stopped; argument and file errors end it with exit code 1.
 */
using Nelvora.Backend;
using Nelvora.Backend.Content;

try
{
    if (args is ["--pack", var original, ..] && args.Length <= 3)
    {
        Console.WriteLine(ContentPacker.PackTo(original, args.ElementAtOrDefault(2)));
        return 0;
    }
    await using var server = await BackendServer.Start(BackendOptions.Parse(args));
    Console.WriteLine($"Listening on {server.Address}; what goes on is shown there. Ctrl+C ends it.");
    await BackendProgram.WaitForStop();
    return 0;
}
catch (Exception e) when (e is ArgumentException or IOException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
