/*
 * Checks how long a listener lives when it is registered through a view, a service or a plain
 * Listeners object. All sends go through the shared signal bus, so a listener that is not removed
 * would still write to the list. The expected lists therefore prove both who hears a signal and
 * who no longer does.
 */
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core.Tests.Signals;

public sealed class ListeningTests : IDisposable
{
    private readonly GameHost _host = new();
    /// <summary>
    /// Static because the static handlers write to it, and therefore emptied before each test.
    /// </summary>
    private static readonly List<string> Heard = [];

    public ListeningTests() => Heard.Clear();
    public void Dispose() => _host.Dispose();

    [Fact]
    public void ListenersOfAViewEndWithIt_AndThoseFromOnEnableWhenItIsDisabled()
    {
        var view = _host.World.Add(new SceneObject("view")).Add<Ear>();
        Send(1);
        // Disabling removes only the listener from OnEnable, so 2 reaches the one from OnWake
        // alone. Enabling runs OnEnable again, and the single "enabled 3" shows that no second
        // listener has piled up.
        view.Enabled = false;
        Send(2);
        view.Enabled = true;
        Send(3);
        // Takes effect without a frame, so the very next send must go unheard.
        view.DestroyNow();
        Send(4);
        Assert.Equal(["woken 1", "enabled 1", "woken 2", "woken 3", "enabled 3"], Heard);
    }

    [Fact]
    public async Task AServiceHearsUntilItEnds()
    {
        var service = new Office();
        await service.InitializeAsync();
        Send(1);
        SignalBus.Get<KeyedNews>().Invoke("mine");
        // The service listens with the key "mine", so this send must not reach it.
        SignalBus.Get<KeyedNews>().Invoke("other");
        // Ends both kinds of listening, the plain and the keyed one; neither of the two sends that
        // follow is heard.
        await service.DeinitializeAsync();
        Send(2);
        SignalBus.Get<KeyedNews>().Invoke("mine");
        Assert.Equal(["service 1", "mine"], Heard);
    }

    [Fact]
    public void ListeningWithAWrongSignatureFailsAtOnce()
    {
        // A signal carrying an int cannot call a listener without parameters. The error comes
        // while registering, not at the first send, and names the delegate type that is needed.
        var error = Assert.Throws<ArgumentException>(static () => new Listeners().Listen<News>(static () => { }));
        Assert.Contains("News needs a listener like System.Action`1[System.Int32]", error.Message);
    }

    private static void Send(int number) => SignalBus.Get<News>().Invoke(number);

    private sealed class News : Signal<int>;
    private sealed class KeyedNews : IdentitySignal<string>;

    private sealed class Ear : GameView
    {
        protected override void OnWake() => Listen<News>(OnNews);
        protected override void OnEnable() => Listen<News>(OnNewsWhileEnabled);
        private static void OnNews(int number) => Heard.Add($"woken {number}");
        private static void OnNewsWhileEnabled(int number) => Heard.Add($"enabled {number}");
    }

    private sealed class Office : GameService
    {
        public override Task InitializeAsync()
        {
            Listen<News>(OnNews);
            // The key is used up in the filtering, so the handler receives no argument.
            Listen<KeyedNews>(OnKeyedNews, "mine");
            return Task.CompletedTask;
        }

        private static void OnNews(int number) => Heard.Add($"service {number}");
        private static void OnKeyedNews() => Heard.Add("mine");
    }
}
