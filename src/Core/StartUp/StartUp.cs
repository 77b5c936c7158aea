using Logger.Services;
using Nelvora.Core.Devices;
using Nelvora.Core.Foundation;
using Nelvora.Core.Threading;
using Nelvora.Engine.Hosting;

namespace Nelvora.Core.StartUp;

/// <summary>The game's first own code: runs when the first scene has been loaded.</summary>
public static class StartUp
{
    /// <param name="host">Runs it.</param>
    /// <param name="plays">Returns true if the first scene belongs to the game, which is the default.</param>
    public static void HookInto(GameHost host, Func<bool>? plays = null)
    {
        host.OnStart(StartMoment.Earliest, () =>
        {
            ThreadUtility.MainThreadId = Environment.CurrentManagedThreadId;
            CoreLogger.Init();
            SystemLanguageAndRegionProvider.Initialize();
        });
        host.OnStart(StartMoment.BeforeFirstScene, CultureInvariantFixer.Run);
        host.OnStart(StartMoment.AfterFirstScene, () =>
        {
            if (plays?.Invoke() != false)
                StartApplication();
        });
    }

    public static void StartApplication() => Start().Forget();

    private static async Task Start()
    {
        var run = GameHost.Current.RunToken;
        CoreLogger.Log("the game starts from the engine's load-time hook", "Global");
        try
        {
            await Wait.NextFrame();
            var scenes = GameHost.Current.Part<SceneSwitcher>();
            if (scenes.ActiveIndex == 0)
                await scenes.Load(1).Done;
            await NelvoApplication.Startup();
        }
        catch (Exception error) when (error is not OperationCanceledException || !run.IsCancellationRequested)
        {
            CoreLogger.LogException(error, "Global");
        }
    }
}
