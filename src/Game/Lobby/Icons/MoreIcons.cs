using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.TriggerResolver.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>
/// Stands at the end of the right column, for the icons that nobody would take in at a glance. A tap lists them.
/// Its mark counts those that have something to take.
/// </summary>
public sealed class MoreIcons : GameView, IEachFrame
{
    /// <summary>The number of icons that are visible in each column, including this one. A third one would stand on the island.</summary>
    private const int AtAGlance = 2;

    private readonly LocalizedText _mark = Badge("");
    private readonly Dictionary<IconContainerType, int> _wanted = [];
    private readonly Dictionary<IconContainerType, List<LobbyIcon>> _folded = [];
    private IPopupService? _popups;
    private int _due;
    private readonly WayBack _wayBack;

    public MoreIcons()
    {
        _wayBack = new(() => Open().Forget());
        var tile = TileCard(TileIcon("eventTent"), TileName("More"), Violet);
        tile.Add(LobbyIcon.MarkOf(_mark));
        Pressable(tile, "more", OnClick).SceneObject.With(this);
        SceneObject.Active = false;
    }

    public bool HasPrizes => SceneObject.Active && _due > 0;

    /// <summary>The columns have more places, or fewer.</summary>
    public event Action? PlacesChanged;

    /// <summary>
    /// All icons behind this button. Their order doesn't depend on what there is to do.
    /// </summary>
    public List<LobbyIcon> Folded =>
    [
        .. _folded.Values.SelectMany(static icons => icons)
            .Where(static icon => icon.Alive())
            .OrderBy(static icon => icon.IsLocked)
            .ThenBy(static icon => icon.OnlyReports)
            .ThenBy(static icon => icon.IconData?.Priority)
            .ThenBy(static icon => icon.IconData?.Id, StringComparer.Ordinal),
    ];

    private int Left => _wanted.GetValueOrDefault(IconContainerType.LobbyLeft) + _wanted.GetValueOrDefault(IconContainerType.LobbyBottomLeft);
    private int Right => _wanted.GetValueOrDefault(IconContainerType.LobbyRight);
    private bool IsNeeded => Left > AtAGlance || Right + _wanted.GetValueOrDefault(IconContainerType.LowerMiddle) > AtAGlance;

    [Inject]
    public void Receive(IPopupService? popups = null) => _popups = popups;

    /// <summary>How many of a place's icons are seen.</summary>
    /// <param name="place">A place of the lobby.</param>
    /// <param name="icons">How many it has.</param>
    public int PlacesFor(IconContainerType place, int icons)
    {
        if (!_wanted.TryGetValue(place, out var known) || known != icons)
        {
            _wanted[place] = icons;
            PlacesChanged?.Invoke();
        }
        if (!IsNeeded)
            return icons;
        var room = place switch
        {
            IconContainerType.LobbyRight => AtAGlance - 1,
            IconContainerType.LobbyBottomLeft => AtAGlance - _wanted.GetValueOrDefault(IconContainerType.LobbyLeft),
            IconContainerType.LowerMiddle => AtAGlance - 1 - Right,
            IconContainerType.LobbyLeft or IconContainerType.LobbyTop or IconContainerType.LobbyBottom => AtAGlance,
        };
        return Math.Clamp(room, 0, icons);
    }

    /// <param name="place">A place of the lobby.</param>
    /// <param name="folded">The icons that aren't seen. Without any, this one isn't seen either.</param>
    public void StandFor(IconContainerType place, List<LobbyIcon> folded)
    {
        _folded[place] = folded;
        SceneObject.Active = _folded.Values.Any(static icons => icons.Count > 0);
    }

    /// <summary>Prizes come and go without a word to the icons' columns.</summary>
    public void EachFrame()
    {
        _wayBack.Look();
        var due = 0;
        foreach (var icons in _folded.Values)
        {
            foreach (var icon in icons)
                due += icon.Alive() && icon.IsDue ? 1 : 0;
        }
        if (due == _due)
            return;
        _due = due;
        _mark.SetNonLocalizedText($"{due}");
        _mark.Whole.Active = due > 0;
    }

    /// <summary>Small games and Sunny Island hide the lobby, and lead back to the list. A level doesn't.</summary>
    protected override void OnWake()
    {
        Listen<LevelPreAttemptSignal>(_wayBack.Forget);
        Listen<LobbyUnveilingSignal>(_wayBack.Return);
    }

    private void OnClick() => Open().Forget();

    private async Task Open()
    {
        if (_popups == null
            || await _popups.ShowAsync(
                new AddressableAsset(MoreEventsPopup.Address), new MoreEvents(EventPlaces.Arrange(Folded))) is not MoreEventsPopup list)
            return;
        await list.UntilClosed();
        // Until the frame ends it still lies there.
        await Wait.NextFrame();
        if (list.LeadsOn)
            _wayBack.Begin();
    }
}
