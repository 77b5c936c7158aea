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
/// What every icon at the lobby's sides looks like: a picture and a name. A red mark calls the player, and below the name stands one note at most:
/// what there is to do, or that it is new, or the time once it is short. Features derive from it; what else they know, their own windows tell.
/// </summary>
public class LobbyIcon : IconView, IEachFrame
{
    private static readonly TimeSpan ShortTime = TimeSpan.FromDays(1);

    private readonly LocalizedText _toDo = TileCall("", Green), _mark = Badge("!");
    private readonly SceneObject _news = TileCall("New!", Pink).Whole, _time, _count;
    private readonly List<SceneObject> _notes;
    private readonly SceneObject _tile, _picture;
    private IOfflineService? _offline;
    private int _markedRewards;

    public LobbyIcon(string picture, string name, Look? look = null) : this(Icon(picture, 112).At(0, 8), name, look) { }

    protected LobbyIcon(SceneObject picture, string name, Look? look = null)
    {
        LocalizedText time = TileWords(), count = TileWords();
        _notes = [_toDo.Whole, _news, _time = TileNote(time), _count = TileNote(count)];
        _picture = picture;
        var tile = _tile = TileCard(picture, Title = TileName(name), look);
        foreach (var note in _notes)
            tile.Add(note.Off());
        tile.Add(_mark.Whole.At(66, 66).Off());
        // Its own object belongs to the place that holds it: that decides whether the icon is seen.
        Pressable(Group(160, 160, tile), GetType().Name, OnClick).SceneObject.With(this);
        SceneObject.Add(new IconTimerView(_time.Add(new TimerView(time, TimeFormatterKind.LegacyDurationFormatter))));
        var progress = _count.Add(new GenericTextProgressBar());
        progress.progressTweener.text = count;
        SceneObject.Add(new GenericProgressView(progress));
        SceneObject.Add(new GenericBadgeIndicatorView());
        (_showScenario, _hideScenario) = ([Pop(tile)], [Fade(tile, 0)]);
    }

    [Inject]
    public void ReceiveConnection(IOfflineService? offline = null) => _offline = offline;

    /// <summary>For those who show it small, without the plate behind it.</summary>
    internal Sprite? Picture => _picture.GetAllInChildren<Image>(includeInactive: true).FindLast(static image => image.KeepsAspect && image.SceneObject.Active)?.Sprite;

    protected LocalizedText Title { get; }

    /// <summary>In a word, such as "Join".</summary>
    protected virtual string ToDo => "";

    /// <summary>So many wait for the player, if that is why he is called.</summary>
    protected virtual int UnclaimedRewards => 0;

    /// <summary>What a feature has to say in place of the rest, as long as there is nothing to do: one that it has added.</summary>
    protected virtual SceneObject? OwnNote => null;

    public void EachFrame()
    {
        Placing.RectOf(SceneObject).IsGrey = !WorksOffline && _offline?.IsOnline == false;
        _mark.Whole.Active = IsDue;
        if (_markedRewards != UnclaimedRewards)
            _mark.SetNonLocalizedText((_markedRewards = UnclaimedRewards) > 0 ? $"{_markedRewards}" : "!");
        var toDo = ToDo;
        if (toDo.Length > 0 && toDo != _toDo.LocalizedKey)
            _toDo.SetLocalization(toDo, toDo);
        var shown = toDo.Length > 0 ? _toDo.Whole : OwnNote ?? (IsNew ? _news : IsTimeShort ? _time : IconData is IGenericProgressData ? _count : null);
        foreach (var note in _notes)
            note.Active = note == shown;
        SetCalm(_tile, Title, isCalm: !IsDue && !IsNew && toDo.Length == 0);
    }

    private bool IsTimeShort => IconData is ITimeData { TimeLeft.Value: var left } && left > TimeSpan.Zero && left < ShortTime;

    protected SceneObject AddNote(SceneObject note)
    {
        _notes.Add(note);
        _tile.Add(note.Off());
        return note;
    }

    /// <summary>Shows a part only as long as it moves, and a moment longer.</summary>
    protected static Task ShowWhile(SceneObject part, Func<Task> moving)
    {
        ScenarioBase scenario = [Steps.Show(part), Call(moving), Wait(0.5f), Steps.Hide(part)];
        return scenario.ExecuteCommandsSafe();
    }
}
