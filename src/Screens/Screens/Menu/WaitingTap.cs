using System.Numerics;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.Lobby.Menu;

/// <summary>Sent in each frame while the player waits for the locked lobby, so that animations can end early.</summary>
public sealed class TapWaitsSignal : Signal;

/// <summary>
/// While prizes fly the lobby is locked. A tap on it then counts as soon as what lies there can be touched. News that come in between only delay it,
/// unless the player goes somewhere else from there.
/// </summary>
public sealed class WaitingTap(UIContainer screens) : Component, IEachFrame
{
    /// <summary>In seconds. Later, the player has forgotten the tap.</summary>
    private const double Longest = 4;

    /// <summary>Seconds in which a button of the free lobby may still be coming in.</summary>
    private const double Arrival = 0.5;

    private readonly List<Graphic> _hits = [];
    private (Vector2 Place, double Since)? _tap;
    private double _lockedAt, _answeredAt = double.NegativeInfinity;

    /// <summary>True until what the player has tapped is there.</summary>
    public bool IsOpen => _tap != null || GameHost.Current.Clock.UnscaledNow - _answeredAt < Arrival;

    public void EachFrame()
    {
        if (_tap is not { } tap)
            return;
        var now = GameHost.Current.Clock.UnscaledNow;
        if (screens.IsLobbyLocked || screens.ShowsNews)
            _lockedAt = now;
        if (screens.ShowsNews)
            _tap = tap with { Since = now };
        else if (screens.IsLobbyCovered || now - tap.Since > Longest)
            _tap = null;
        else if (FindAnswer(tap.Place) is { } answer)
        {
            _tap = null;
            _answeredAt = now;
            GameHost.Current.Part<Pointer>().AnswerLate(tap.Place);
            answer();
        }
        else if (now - _lockedAt > Arrival)
            _tap = null;
        else
            SignalBus.Get<TapWaitsSignal>().Invoke();
    }

    public void Forget() => _tap = null;

    protected override void OnEnable()
    {
        var pointer = GameHost.Current.Part<Pointer>();
        pointer.TouchedDown += Touch;
        pointer.Unanswered += Note;
        SignalBus.Get<LobbyChoiceSignal>().Subscribe(Forget);
    }

    protected override void OnDisable()
    {
        var pointer = GameHost.Current.Part<Pointer>();
        pointer.TouchedDown -= Touch;
        pointer.Unanswered -= Note;
        SignalBus.Get<LobbyChoiceSignal>().Unsubscribe(Forget);
    }

    private void Touch(PointerEvent touch)
    {
        if (!screens.ShowsNews)
            Forget();
    }

    private void Note(Vector2 place)
    {
        if (screens is { IsLobbyLocked: true, IsLobbyCovered: false })
            _tap = (place, GameHost.Current.Clock.UnscaledNow);
    }

    /// <summary>Only finds what belongs to the lobby itself: its buttons and the bar's.</summary>
    private Action? FindAnswer(Vector2 place)
    {
        HitTest.FindAll(place, _hits);
        var front = _hits.Count > 0 ? _hits[0].SceneObject : null;
        if (front?.GetInParents<NavigationMenuItem>() is { IsEnabled: true } tab)
            return tab.Open;
        return front != null && IsOnLobby(front) && front.GetInParents<Button>() is { CanInteract: true } button ? button.Click : null;
    }

    private bool IsOnLobby(SceneObject thing) => thing.GetInParents<ICurrencyPanel>() != null
        || thing.GetInParents<Screen>() is { } page
            && (page == screens.menuManager.menuScreen || screens.menuManager.menuScreens.ContainsValue(page));
}
