using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>
/// The common look of all icons at the lobby's sides: a picture, a name, and a small plate with one more fact: what there is to
/// do, that the feature is new, or how much time is left. Only things that can be claimed now get a red mark. Features derive
/// from it; "More" lists the icons that don't fit.
/// </summary>
public class LobbyIcon : IconView, IEachFrame
{
    private readonly LocalizedText _toDo = TileNote(calls: true), _news = TileNote("New!", calls: true),
        _time = TileNote(), _count = TileNote(), _mark = Badge("!");
    private readonly List<SceneObject> _notes = [];
    private readonly SceneObject _picture, _notePlate = TileNotes();
    private IOfflineService? _offline;
    private int _markedRewards;

    /// <param name="picture">Its name.</param>
    /// <param name="name">The name that its own window uses.</param>
    /// <param name="look">The look of the tile.</param>
    public LobbyIcon(string picture, string name, Look? look = null) : this(TileIcon(picture), name, look) { }

    protected LobbyIcon(SceneObject picture, string name, Look? look = null)
    {
        _picture = picture;
        Tile = TileCard(picture, Title = TileName(name), look);
        Title.SceneObject.Parent!.Add(_notePlate);
        foreach (var note in (SceneObject[])[_toDo, _news, _time, _count])
            AddNote(note);
        Tile.Add(MarkOf(_mark));
        // Its own object belongs to the place that holds it: that decides whether the icon is seen.
        Pressable(Group(TileWidth, TileHeight, Tile), GetType().Name, OnClick).SceneObject.With(this);
        SceneObject.Add(new IconTimerView(_time.SceneObject.Add(new TimerView(_time, TimeFormatterKind.LegacyDurationFormatter))));
        var progress = _count.SceneObject.Add(new GenericTextProgressBar());
        progress.progressTweener.text = _count;
        SceneObject.Add(new GenericProgressView(progress));
        SceneObject.Add(new GenericBadgeIndicatorView());
        _showScenario = [Pop(Tile)];
        _hideScenario = [Fade(Tile, 0)];
    }

    [Inject]
    public void ReceiveConnection(IOfflineService? offline = null) => _offline = offline;

    /// <summary>The icon's name in the player's language.</summary>
    public virtual string Named => Title.SceneObject.Get<Text>()!.Value;

    /// <summary>Used by views that show the icon small.</summary>
    protected internal virtual Sprite? Picture =>
        _picture.GetAllInChildren<Image>(includeInactive: true).FindLast(static image => image.KeepsAspect && image.SceneObject.Active)?.Sprite;

    internal Look Look => Tile.Get<Ground>()!.Look!;

    /// <summary>If true, closing the window leads back to the list from which the player opened it.</summary>
    protected internal virtual bool OpensWindow => true;

    /// <summary>One word that says what to do, such as "Join".</summary>
    protected internal virtual string ToDo => "";

    /// <summary>
    /// The same for whatever waits behind the icon at any time, such as a game that can be played. Only a list says
    /// it: in the lobby, it would call all day.
    /// </summary>
    protected internal virtual string Waiting => IsDue ? "Claim" : "";

    /// <summary>What the player has collected, or how far the player is: the name of a picture, and an amount.</summary>
    protected internal virtual (string Picture, string Amount)? Standing => null;

    /// <summary>True while other icons are more urgent: this one doesn't show its mark yet.</summary>
    internal bool IsQuiet { get; set; }

    /// <summary>The lower comes first where places are few, so that a new event doesn't push away one that the player uses.</summary>
    internal int Seniority { get; set; } = int.MaxValue;

    internal TimeSpan TimeLeft => IconData is ITimeData { TimeLeft.Value: var left } ? left : TimeSpan.MaxValue;

    protected LocalizedText Title { get; }

    /// <summary>The part of the icon that may move. To move the icon itself would show it even where it has no place.</summary>
    protected SceneObject Tile { get; }

    /// <summary>Matters only for an icon that is locked.</summary>
    /// <param name="place">The place that the player has touched: the icon's own, or its row in a list.</param>
    protected internal virtual void TellWhenItOpens(RectTransform place) { }

    /// <summary>How many rewards the player can claim, if the icon calls for that.</summary>
    protected internal virtual int UnclaimedRewards => 0;

    /// <summary>A note that the feature has added. It replaces the other notes as long as there is nothing to do.</summary>
    protected virtual SceneObject? OwnNote => null;

    public void EachFrame()
    {
        Placing.RectOf(SceneObject).IsGrey = !WorksOffline && _offline?.IsOnline == false;
        var isDue = IsDue;
        _mark.Whole.Active = isDue && !IsQuiet;
        if (_markedRewards != UnclaimedRewards)
            _mark.SetNonLocalizedText((_markedRewards = UnclaimedRewards) > 0 ? $"{_markedRewards}" : "!");
        var toDo = ToDo;
        if (toDo.Length > 0 && toDo != _toDo.LocalizedKey)
            _toDo.SetLocalization(toDo, toDo);
        var state = IsNew && !isDue ? _news : HasEnd ? _time : IconData is IGenericProgressData ? _count : null;
        Say(toDo == Title.LocalizedKey ? null : toDo.Length > 0 ? _toDo.SceneObject : OwnNote ?? state?.SceneObject);
    }

    private bool HasEnd => TimeLeft > TimeSpan.Zero && TimeLeft < TimeSpan.MaxValue;

    /// <summary>The mark at a tile's corner, shown as long as there is something to take.</summary>
    internal static SceneObject MarkOf(LocalizedText badge) => badge.Whole.At(82, 82).Off();

    protected SceneObject AddNote(SceneObject note)
    {
        _notes.Add(note);
        _notePlate.Add(note.Off());
        return note;
    }

    /// <param name="picture">The picture of what the player gets.</param>
    /// <param name="seconds">How long it can be read.</param>
    protected IconGain AddGain(string picture, float seconds = 0.6f)
    {
        var gain = new IconGain(picture, Title.SceneObject.Parent!, seconds);
        Tile.Add(gain.SceneObject);
        return gain;
    }

    private void Say(SceneObject? shown)
    {
        _notePlate.Active = shown != null;
        foreach (var note in _notes)
            note.Active = note == shown;
    }

    /// <summary>Shows a part only as long as it moves, and a moment longer.</summary>
    protected static Task ShowWhile(SceneObject part, Func<Task> moving)
    {
        ScenarioBase scenario = [Steps.Show(part), Call(moving), Wait(0.5f), Steps.Hide(part)];
        return scenario.ExecuteCommandsSafe();
    }
}
