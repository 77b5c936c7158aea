using Modules.NelvoMaster.Scripts.Stats;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using UI.PopUpNs;

namespace Modules.OnlineOnlyMode.Service;

public sealed class ConnectionLostPopupOpenedSignal : Signal;
public sealed class ConnectionLostPopupClosedSignal : Signal;

public sealed class ConnectionLostPopupScreenArguments : ScreenArguments
{
    public Action? OnRetryButtonDown { get; init; }
}

/// <summary>Stays until there is a connection again.</summary>
[ScreenPlace(IsSystemPopup = true)]
public sealed partial class ConnectionLostPopup : PopUp
{
    public const string ScreenName = "ConnectionLostPopup";

    private const float RetrySeconds = 0.5f;

    private ConnectionLostPopupScreenArguments? _arguments;
    private LiveEventAnalyticsService _analytics = null!;
    private IConnectionCheckService _connection = null!;

    [Inject]
    public void Construct(LiveEventAnalyticsService analytics, IConnectionCheckService connection) =>
        (_analytics, _connection) = (analytics, connection);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _arguments = screenArguments as ConnectionLostPopupScreenArguments;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.WeakConnectionPopup;
        PopUpContainer!.Active = true;
        SignalBus.Get<ConnectionLostPopupOpenedSignal>().Invoke();
    }

    public void OnRetryButtonDown() => Retry().Forget();

    private async Task Retry()
    {
        _analytics.SendConnectionLostRetryButtonClickedStat();
        PopUpContainer!.Active = false;
        LoadingBar.Instance?.Activate(this);
        try
        {
            await Wait.RealSeconds(RetrySeconds, Token);
        }
        finally
        {
            LoadingBar.Instance?.Deactivate(this);
        }
        if (_connection is not { } check || !check.GetConnectionState())
        {
            PopUpContainer.Active = true;
            return;
        }
        Close();
        SignalBus.Get<ConnectionLostPopupClosedSignal>().Invoke();
        check.ConnectionLostView.ResetOpenConnectionLostPopupState();
        _arguments?.OnRetryButtonDown?.Invoke();
    }
}
