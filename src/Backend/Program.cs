using Nelvora.Backend;

try
{
    await using var server = await BackendServer.Start(BackendOptions.Parse(args));
    Console.WriteLine($"Listening on {server.Address}; what goes on is shown there. Ctrl+C ends it.");
    await BackendProgram.UntilTold();
    return 0;
}
catch (Exception e) when (e is ArgumentException or IOException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
