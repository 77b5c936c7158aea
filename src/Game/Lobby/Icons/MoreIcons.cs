using System.Numerics;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>
/// Stands at the end of the right column, for the icons of both sides that nobody would take in at a glance, and shows them small. A tap
/// brings them, another takes them away. If a side has no room for all at once, each tap brings the next ones first. Its mark is red only
/// while one of them has a prize to take.
/// </summary>
public sealed class MoreIcons : GameView, IEachFrame
{
    /// <summary>On each side, this one among them.</summary>
    public const int AtAGlance = 2;

    /// <summary>It takes a place itself, and has to save more than one.</summary>
    private const int WorthFolding = 3;

    /// <summary>Where it stands itself.</summary>
    private const IconContainerType Home = IconContainerType.LobbyRight;

    private static readonly Vector2[] Corners = [new(-33, 40), new(33, 40), new(-33, -22), new(33, -22)];

    private readonly Image[] _pictures = [.. Corners.Select(static corner => Icon("gift", 58).At(corner.X, corner.Y))];
    private readonly LocalizedText _rest = Label("", Words.At(40), 62);
    private readonly SceneObject _inside, _tile, _cross = Icon("close", 84).SceneObject.At(0, 14).Off(), _prize = Badge("!").Whole.At(66, 66).Off();
    private readonly LocalizedText _name = TileName("More");

    /// <summary>The back key looks for it, and folds them at once, however many are still to come.</summary>
    private readonly SceneObject _fold = new SceneObject("close", new RectTransform()).Off();
    private readonly Dictionary<IconContainerType, Side> _sides = [];
    private readonly Dictionary<IconContainerType, (int Count, List<IconView> Icons)> _hidden = [];

    /// <summary>0 as long as nobody has asked.</summary>
    private int _page;

    public MoreIcons()
    {
        _inside = Group(0, 0, _rest);
        foreach (var picture in _pictures)
            _inside.Add(picture.SceneObject);
        _tile = TileCard(_inside, _name).Add(_cross).Add(_prize);
        Pressable(_tile, "more", () => ShowPage(IsAtTheEnd ? 0 : _page + 1)).SceneObject.With(this).Add(_fold);
        _fold.Add(new Button()).Clicked += () => Show(areSeen: false);
        SceneObject.Active = false;
    }

    /// <summary>The columns have more places, or fewer.</summary>
    public event Action? PlacesChanged;

    /// <summary>The player has asked for them, and looks at them.</summary>
    public bool AreSeen => _page > 0;

    private bool IsNeeded => _sides.Values.Any(static side => side.Icons > side.Room)
        || _sides.Sum(static side => Math.Max(side.Value.Icons - PlacesBesideIt(side.Key), 0)) >= WorthFolding;
    private bool IsAtTheEnd => AreSeen && _sides.Values.All(side => side.Pages <= _page);

    public void Show(bool areSeen)
    {
        if (AreSeen != areSeen)
            ShowPage(areSeen ? 1 : 0);
    }

    /// <summary>Which of a side's icons are seen now.</summary>
    /// <param name="side">Of the lobby.</param>
    /// <param name="icons">How many it has.</param>
    /// <param name="room">How many of them may be seen at once.</param>
    public Range PlacesFor(IconContainerType side, int icons, int room)
    {
        var wasNeeded = IsNeeded;
        var all = _sides[side] = new(icons, room);
        if (IsNeeded != wasNeeded)
            PlacesChanged?.Invoke();
        if (!AreSeen)
            return ..(IsNeeded ? Math.Min(Math.Min(icons, room), PlacesBesideIt(side)) : icons);
        // A side that has shown all keeps its last ones.
        var first = (Math.Min(_page, all.Pages) - 1) * room;
        return first..Math.Min(first + room, icons);
    }

    /// <param name="side">Of the lobby.</param>
    /// <param name="icons">How many of this side it stands for; without any it isn't seen.</param>
    /// <param name="hidden">Those of them that have a picture to show, and can tell of a prize.</param>
    public void StandFor(IconContainerType side, int icons, List<IconView> hidden)
    {
        _hidden[side] = (icons, hidden);
        var all = _hidden.Values.Sum(static folded => folded.Count);
        SceneObject.Active = AreSeen || all > 0;
        (_cross.Active, _inside.Active) = (IsAtTheEnd, !IsAtTheEnd);
        var name = IsAtTheEnd ? "Close" : "More";
        _name.SetLocalization(name, name);
        _fold.Active = AreSeen;
        ShowInside(all, [.. _hidden.Values.SelectMany(static folded => folded.Icons).OfType<LobbyIcon>().Select(static icon => icon.Picture).OfType<Sprite>()]);
    }

    /// <summary>Prizes come and go without a word to the icons' columns.</summary>
    public void EachFrame()
    {
        _prize.Active = false;
        foreach (var (_, icons) in _hidden.Values)
            _prize.Active |= !IsAtTheEnd && icons.Exists(static icon => icon.Alive() && icon.IsDue);
    }

    private static int PlacesBesideIt(IconContainerType side) => side == Home ? AtAGlance - 1 : AtAGlance;

    private void ShowPage(int page)
    {
        _page = page;
        PlacesChanged?.Invoke();
    }

    /// <summary>Those that find no corner are counted in the last one.</summary>
    private void ShowInside(int icons, List<Sprite> sprites)
    {
        var shown = Math.Min(sprites.Count, icons <= Corners.Length ? icons : Corners.Length - 1);
        for (var place = 0; place < Corners.Length; place++)
        {
            _pictures[place].SceneObject.Active = place < shown;
            if (place < shown)
                _pictures[place].Sprite = sprites[place];
        }
        _rest.SceneObject.Active = icons > shown;
        if (icons <= shown)
            return;
        _rest.SetNonLocalizedText($"+{icons - shown}");
        _rest.At(Corners[shown].X, Corners[shown].Y);
    }

    private readonly record struct Side(int Icons, int Room)
    {
        public int Pages => Math.Max((Icons + Room - 1) / Math.Max(Room, 1), 1);
    }
}
