/*
 * Checks how ConnectionCheckService reports a lost connection in stages as time passes, and that
 * it is online again once the connection returns. The test class is itself the store that the
 * service loads its configuration from. The loss arrives as a signal, and the host's frames then
 * drive the service's Tick.
 */
using Core.Signal;
using Data.DataBaseNS;
using Modules.OnlineOnlyMode;
using Modules.OnlineOnlyMode.Service;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Tests.Network;

public sealed class CatchUpTests : ISaveLoadData<OnlineOnlyConfigDataModel>, IDisposable
{
    private readonly GameHost _host = new();
    private readonly OnlineOnlyConfigDataModel _config = new() { online_mode = true };

    public void Dispose() => _host.Dispose();

    /// <summary>Seconds without a connection, and the messages that the player has seen by then.</summary>
    [Theory]
    [InlineData(9, true, "")]
    [InlineData(11, true, "weak")]
    [InlineData(61, true, "weak lost")]
    [InlineData(61, false, "")]
    public void EachStageOfALostConnectionIsReportedOnce(int seconds, bool insists, string told)
    {
        _config.online_mode = insists;
        var (heard, check) = (new List<string>(), new ConnectionCheckService(this));
        check.InitializeAsync();
        void OnWeak(bool isWeak, string source) => heard.Add(isWeak ? "weak" : "back");
        void OnLost(string source) => heard.Add("lost");
        SignalBus.Get<OnWeakConnectionSignal>().Subscribe(OnWeak);
        SignalBus.Get<OnConnectionLostSignal>().Subscribe(OnLost);
        SignalBus.Get<InternetStatusChangedSignal>().Invoke(false);
        // Without this the frames of Run would pass without the service taking part in them.
        _host.On(FramePhase.Tick, check.Tick);
        _host.Run(seconds);
        // Compared before the connection returns, so a "back" can't be part of it. Tick goes on
        // after each report, and a repeated one would lengthen the text.
        Assert.Equal(told, string.Join(' ', heard));
        SignalBus.Get<InternetStatusChangedSignal>().Invoke(true);
        Assert.Equal(ConnectionHealthKind.Online, check.GetConnectionHealthKind());
        // The signal bus outlives this test, so its handlers are taken off again.
        SignalBus.Get<OnWeakConnectionSignal>().Unsubscribe(OnWeak);
        SignalBus.Get<OnConnectionLostSignal>().Unsubscribe(OnLost);
        check.DeinitializeAsync();
    }

    OnlineOnlyConfigDataModel ISaveLoadData<OnlineOnlyConfigDataModel>.Load() => _config;
    void ISaveLoadData<OnlineOnlyConfigDataModel>.Save(OnlineOnlyConfigDataModel model) { }
}
