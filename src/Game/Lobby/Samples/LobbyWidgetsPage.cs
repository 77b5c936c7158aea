/*
 * Shows avatars with different frames, player names, a bell with a red dot and an element that
 * jumps at the press of a key. The fields create the widgets, the constructor lays them out, and
 * OnStart fills them with players. There the avatars get their icon service first and their
 * pictures after it.
 */
using Modules.LiveEvent.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Lobby.Notifications;
using Nelvora.Game.Lobby.Widgets;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Common.Common.Service;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Samples;

/// <summary>What the lobby's features share: players, dots, and something that jumps.</summary>
internal sealed class LobbyWidgetsPage : Component
{
    private readonly AvatarDisplayer _plain = new(190), _framed = new(190), _premium = new(190);
    private readonly PlayerNameDisplayer _name = new(400), _golden = new(400);
    private readonly LobbyJumpToButtonElement _jump = new(new LobbyJumpToButtonAnimationSo(new Vector2(-300, 0), 600), "trophy");

    private LobbyWidgetsPage()
    {
        Screen(DaySky(),
            Row(60, _plain, _framed, _premium).Top(160), _name.Top(440, -220), _golden.Top(440, 220),
            Group(180, 180, Icon("bell", 150), new NotificationRedDotWithCounter().Corner(Vector2.One, 0, 0)).Top(660),
            _jump.Bottom(760),
            SamplePieces.Keys(("Jump", () => _jump.PlayAnimation().Forget())))
            .With(this);
    }

    [Sample("lobbyWidgets")]
    public static SceneObject Sample() => new LobbyWidgetsPage();

    protected override void OnStart()
    {
        var icons = new PlayerIconService(null!);
        // Has to happen before the Initialize calls below: an avatar loads its image right then
        // and doesn't load it again when a service arrives later.
        foreach (var avatar in (AvatarDisplayer[])[_plain, _framed, _premium])
            avatar.Receive(icons);
        // With null as the second argument, the overload that takes the address second is chosen.
        // For an icon that isn't a default one it asks for a replacement by id instead of falling
        // back to 0.
        _plain.Initialize(3, null, 0);
        _framed.Initialize(17, null, PlayerFrames.Golden);
        _premium.Initialize(8, null, PlayerFrames.Premium);
        _name.Activate("Mimi", isPremium: false, isNelvoPassActive: false, isPremiumPass: false, hasSubscription: false, isNelvoPassV2Premium: false);
        // Differs from the name above in isPremiumPass alone, so any difference between the two
        // comes from that flag.
        _golden.Activate(
            "Mimi", isPremium: false, isNelvoPassActive: false, isPremiumPass: true, hasSubscription: false, isNelvoPassV2Premium: false);
    }
}
