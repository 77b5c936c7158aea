using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Screens;
using UI.PopUpNs;

namespace Modules.OnlineOnlyMode.Service;

public sealed class ConnectionLostPopupScreenArguments : ScreenArguments
{
    public Action? OnRetryButtonDown { get; init; }
}

/// <summary>Stays until there is a connection again.</summary>
public sealed partial class ConnectionLostPopup : PopUp
{
    public const string ScreenName = "ConnectionLostPopup";

    private const float RetrySeconds = 0.5f;

    private ConnectionLostPopupScreenArguments? _arguments;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _arguments = screenArguments as ConnectionLostPopupScreenArguments;
        (canvas.OverrideSorting, canvas.Layer) = (true, SortingLayers.WeakConnectionPopup);
        ShowWaiting(false);
    }

    public void OnRetryButtonDown() => Retry().Forget();

    private async Task Retry()
    {
        ShowWaiting(true);
        await Wait.RealSeconds(RetrySeconds, Token);
        ShowWaiting(false);
        if (ServiceLocator.Get<IConnectionCheckService>()?.GetConnectionState() != true)
            return;
        UIContainer.Instance?.screenManager?.CloseScreen(ScreenName);
        _arguments?.OnRetryButtonDown?.Invoke();
    }
}
