using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.OfflineMode;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>
/// The common look of all icons at the lobby's sides: a picture, and a plate that says how much time is left, and what the player has. Without such
/// facts, it has the icon's name. Features derive from it.
/// </summary>
public class LobbyIcon : IconView, IEachFrame
{
    private readonly LocalizedText _call = TileNote(calls: true), _time = TileNote(), _count = TileNote(), _rewards;
    private readonly List<SceneObject> _notes = [];
    private readonly SceneObject _picture, _plate, _news;
    private IOfflineService _offline = null!;
    private int _markedRewards;

    /// <param name="picture">Its name.</param>
    /// <param name="name">The name that its own window uses.</param>
    public LobbyIcon(string picture, string name) : this(TileIcon(picture), name) { }

    protected LobbyIcon(SceneObject picture, string name, Look? look = null)
    {
        _picture = picture;
        Title = TileName(name);
        Tile = TileCard(picture, _plate = TileNotes(Title), look);
        foreach (var note in (SceneObject[])[_time, _call, _count])
            AddNote(note).Active = false;
        _news = AddMark("!").Whole;
        _rewards = AddMark();
        // Its own object belongs to the place that holds it: that decides whether the icon is seen.
        Pressable(Group(TileWidth, TileHeight, Tile), GetType().Name, OnClick).SceneObject.With(this);
        SceneObject.Add(new IconTimerView(_time.SceneObject.Add(new TimerView(_time, TimeFormatterKind.LegacyDurationFormatter))));
        var progress = _count.SceneObject.Add(new GenericTextProgressBar());
        progress.progressTweener.text = _count;
        SceneObject.Add(new GenericProgressView(progress));
        SceneObject.Add(new GenericBadgeIndicatorView(_news));
        _showScenario = [Pop(Tile)];
        _hideScenario = [Fade(Tile, 0)];
    }

    [Inject]
    public void ReceiveConnection(IOfflineService offline) => _offline = offline;

    /// <summary>One word that replaces the time when there is none left, such as "Claim".</summary>
    protected virtual string Call => "";

    /// <summary>False for an event whose end doesn't matter to the player yet.</summary>
    protected virtual bool ShowsTime => IconData is ITimeData { TimeLeft.Value: var left } && left > TimeSpan.Zero && left < TimeSpan.MaxValue;

    /// <summary>How many rewards wait behind the icon.</summary>
    protected virtual int UnclaimedRewards => 0;

    protected LocalizedText Title { get; }

    /// <summary>The part of the icon that may move. To move the icon itself would show it even where it has no place.</summary>
    protected SceneObject Tile { get; }

    public virtual void EachFrame()
    {
        Placing.RectOf(SceneObject).IsGrey = !WorksOffline && !_offline.IsOnline;
        var (rewards, call) = (UnclaimedRewards, Call);
        if (_markedRewards != rewards)
            _rewards.SetNonLocalizedText($"{_markedRewards = rewards}");
        _rewards.Whole.Active = rewards > 0 && !_news.Active;
        if (call.Length > 0 && call != _call.LocalizedKey)
            _call.SetLocalization(call, call);
        _call.SceneObject.Active = call.Length > 0;
        _time.SceneObject.Active = call.Length == 0 && ShowsTime;
        _count.SceneObject.Active = IconData is IGenericProgressData;
        Title.Whole.Active = !_notes.Exists(static note => note.Active);
    }

    /// <summary>Adds the amount of something that the player has.</summary>
    /// <param name="picture">Its picture.</param>
    protected LocalizedText AddAmount(string picture)
    {
        Tile.Add(TileCount(picture, out var amount, _picture));
        return amount;
    }

    /// <summary>Adds a note above the time. It is visible as long as it is active.</summary>
    protected SceneObject AddNote(SceneObject note)
    {
        _notes.Add(note);
        _plate.Add(note);
        note.SiblingIndex = 1;
        return note;
    }

    /// <summary>Adds a red mark at the tile's corner, which isn't visible yet.</summary>
    protected LocalizedText AddMark(string text = "")
    {
        var mark = Badge(text, 55);
        Tile.Add(mark.Whole.At(68, 75).Off());
        return mark;
    }

    /// <param name="picture">The picture of what the player gets.</param>
    protected IconGain AddGain(string picture)
    {
        var gain = new IconGain(picture, _plate);
        Tile.Add(gain.SceneObject);
        return gain;
    }
}
