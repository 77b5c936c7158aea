using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;

namespace Quillfen.Nelvora.Common.Common;

public interface IGameShutdownCancellationTokenProvider
{
    CancellationToken Token { get; }
}

/// <summary>Ends long work when the game restarts or ends; afterwards there is a new token.</summary>
public sealed class GameShutdownCancellationTokenProvider : GameService, IGameShutdownCancellationTokenProvider, IDisposable
{
    private CancellationTokenSource _cancellationTokenSource = new();

    public GameShutdownCancellationTokenProvider() => Token = _cancellationTokenSource.Token;

    /// <summary>Work that outlives the game finds it cancelled.</summary>
    public CancellationToken Token { get; private set; }

    public override Task InitializeAsync()
    {
        Listen<GameRestartSignal>(CancelToken);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        CancelToken();
        return base.DeinitializeAsync();
    }

    public void CancelToken()
    {
        _cancellationTokenSource.Cancel();
        _cancellationTokenSource.Dispose();
        _cancellationTokenSource = new CancellationTokenSource();
        Token = _cancellationTokenSource.Token;
    }

    public void Dispose()
    {
        SignalBus.Get<GameRestartSignal>().Unsubscribe(CancelToken);
        _cancellationTokenSource.Cancel();
        _cancellationTokenSource.Dispose();
    }
}

/// <summary>For callbacks that arrive on other threads.</summary>
public static class MainThreadUtil
{
    public static void Post(Action callback) => GameHost.Current.Main.Post(_ => callback(), null);

    /// <summary>Returns when the callback has run.</summary>
    public static void Send(Action callback) => GameHost.Current.Main.Send(_ => callback(), null);
}
