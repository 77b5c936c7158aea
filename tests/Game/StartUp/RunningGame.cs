using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.StartUp;
using Nelvora.Tests;

namespace Nelvora.Game.Tests.StartUp;

/// <summary>The whole game, without a window, with a finger that taps what it reads.</summary>
public sealed class RunningGame : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("game").FullName;

    /// <param name="prepare">What a player has who isn't new.</param>
    public RunningGame(Action? prepare = null)
    {
        Host.Part<GameFolders>().Use(_folder);
        _ = Host.Part<Pointer>();
        Finger = new Finger(Host);
        ReflectionUtility.Register(typeof(GameScenes).Assembly, typeof(NelvoApplication).Assembly);
        Templates.Scan(typeof(GameScenes).Assembly);
        GameScenes.Define(Host);
        Core.StartUp.StartUp.HookInto(Host);
        prepare?.Invoke();
        Host.Start();
    }

    public GameHost Host { get; } = new();
    public Finger Finger { get; }

    /// <summary>Levels are read from the disk meanwhile: that takes real time.</summary>
    public void Until(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() =>
    {
        Host.RunFrame(0.02f);
        return condition();
    }, 20_000), $"the screen says: {string.Join(", ", Finger.Texts())}");

    public void Dispose()
    {
        // What is still on its way when a game ends finds nothing any more.
        Host.Failed += static _ => { };
        Host.End();
        TemporaryFolder.Delete(_folder);
    }
}
