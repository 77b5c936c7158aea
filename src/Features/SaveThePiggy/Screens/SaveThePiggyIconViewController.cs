/*
 * Serves the event's icon in the lobby and turns its badge on or off as the update signal for its
 * id says, such as the one that the stages popup sends when it is destroyed.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View;

/// <summary>The way to the piggies. It calls when there is something new to play, until the player looks.</summary>
public sealed class SaveThePiggyIconViewController : MiniGameIconViewController
{
    public const string Address = "STP_LobbyBadge";

    private ISaveThePiggyNotificationController _notifications = null!;

    [Template(Address)]
    public SaveThePiggyIconViewController() : base("savePiggy", "Rescue", "star") { }

    [Inject]
    public void Inject(ISaveThePiggyNotificationController notifications) => _notifications = notifications;

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        // Listening comes before OnViewInit, so an update sent in answer to it is heard; data.Id
        // keeps out those for other events.
        Listen<SaveThePiggyUpdateIndicatorsSignal>(UpdateIndicators, data.Id);
        _notifications.OnViewInit();
    }

    private void UpdateIndicators(SaveThePiggyUpdateIndicatorsPayload payload)
    {
        if (IconData is EventIconData icon)
            icon.BadgeIndicatorEnabled.Value = payload.ShowInfoIndicator;
    }
}
