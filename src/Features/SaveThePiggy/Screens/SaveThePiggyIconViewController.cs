using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Views;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View;

/// <summary>
/// The way to the piggies, from the moment on at which one needs help. It calls when there is something new to play, until the player looks.
/// </summary>
public sealed class SaveThePiggyIconViewController : MiniGameIconViewController
{
    public const string Address = "STP_LobbyBadge";

    private ISaveThePiggyNotificationController? _notifications;
    private ISaveThePiggyDataProvider? _dataProvider;

    public override bool IsReady => _dataProvider?.GetCurrentlyUnlockedStageIndices().Count > 0;

    [Template(Address)]
    public SaveThePiggyIconViewController() : base("savePiggy", "Rescue", "star") { }

    [Inject]
    public void Inject(
        ISaveThePiggyNotificationController? notifications = null, ISaveThePiggyDataProvider? dataProvider = null) =>
        (_notifications, _dataProvider) = (notifications, dataProvider);

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        Listen<SaveThePiggyUpdateIndicatorsSignal>(UpdateIndicators, data.Id);
        Listen<ProgressIncreasedSignal>(static () => SignalBus.Get<LegacyIconStateChangedSignal>().Invoke());
        _notifications?.OnViewInit();
    }

    private void UpdateIndicators(SaveThePiggyUpdateIndicatorsPayload payload)
    {
        if (IconData is EventIconData icon)
            icon.BadgeIndicatorEnabled.Value = payload.ShowInfoIndicator;
    }
}
