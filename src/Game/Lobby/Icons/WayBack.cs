using Nelvora.Engine.Hosting;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>
/// Reopens the list of events when the player closes a window that was opened from it, unless that window has led elsewhere.
/// </summary>
/// <param name="showList">Opens the list.</param>
internal sealed class WayBack(Action showList)
{
    /// <summary>
    /// In seconds: anything shorter than Glimpse is no window; Quiet leaves time for a window that follows a closed one; after
    /// LongestWait, the choice has opened none.
    /// </summary>
    private const float Glimpse = 0.2f, Quiet = 0.25f, LongestWait = 2;

    private bool _isAway;
    private float _covered, _free;

    private bool HasBeenInside => _covered >= Glimpse;

    /// <summary>The list has closed, and the event's window is about to open.</summary>
    public void Begin()
    {
        _isAway = true;
        _covered = 0;
        _free = 0;
    }
    public void Forget() => _isAway = false;

    /// <summary>Where the lobby was hidden, the list is back before the player sees it: otherwise a tap on the lobby would come too late.</summary>
    public void Return()
    {
        if (!_isAway)
            return;
        Forget();
        showList();
    }

    public void Look()
    {
        if (!_isAway || UIContainer.Instance is not { PagesOfOpenLobby: { } pages } screens)
            return;
        var seconds = GameHost.Current.Clock.UnscaledDelta;
        if (!pages.IsInScreen(MenuManager.MainScreenIndex))
            Forget();
        else if (screens.IsLobbyCovered)
        {
            if (HasBeenInside && _free > 0)
                Forget();
            _covered = _covered + seconds;
            _free = 0;
        }
        else if (HasBeenInside)
        {
            if ((_free += seconds) >= Quiet)
                Return();
        }
        else if ((_free += seconds) >= LongestWait)
            Forget();
        else
            _covered = 0;
    }
}
