using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>
/// Stands at the end of a column, for the icons that nobody would take in at a glance, and shows them small. A tap brings them, another
/// takes them away. Its mark is red only while one of them has a prize to take.
/// </summary>
public sealed class MoreIcons : Component, IEachFrame
{
    public const int AtAGlance = 3;

    private static readonly Vector2[] Corners = [new(-33, 40), new(33, 40), new(-33, -22), new(33, -22)];

    private readonly Image[] _pictures = [.. Corners.Select(static corner => Icon("gift", 58).At(corner.X, corner.Y))];
    private readonly LocalizedText _rest = Label("", Words.At(40), 62);
    private readonly SceneObject _inside, _tile, _cross = Icon("close", 84).SceneObject.At(0, 14).Off(), _prize = Badge("!").Whole.At(66, 66).Off();
    private readonly LocalizedText _name = TileName("More");
    private List<IconView> _hidden = [];

    public MoreIcons()
    {
        _inside = Group(0, 0, _rest);
        foreach (var picture in _pictures)
            _inside.Add(picture.SceneObject);
        _tile = TileCard(_inside, _name).Add(_cross).Add(_prize);
        Pressable(_tile, "more", () => Asked?.Invoke()).SceneObject.With(this);
        SceneObject.Active = false;
    }

    public event Action? Asked;

    /// <summary>The player has asked for them, and looks at them.</summary>
    public bool AreSeen => SceneObject.Active && _cross.Active;

    /// <summary>How many of these icons are seen beside this one.</summary>
    public static int PlacesFor(int icons) => icons <= AtAGlance ? icons : AtAGlance - 1;

    /// <param name="icons">How many it stands for; without any it isn't seen.</param>
    /// <param name="areSeen">The player has asked for them.</param>
    /// <param name="hidden">Those of them that have a picture to show, and can tell of a prize.</param>
    public void StandFor(int icons, bool areSeen, List<IconView> hidden)
    {
        _hidden = hidden;
        SceneObject.Active = icons > 0;
        (_cross.Active, _inside.Active) = (areSeen, !areSeen);
        var name = areSeen ? "Close" : "More";
        _name.SetLocalization(name, name);
        // The back key looks for it.
        SceneObject.Name = areSeen ? "close" : "more";
        ShowInside(icons, [.. hidden.OfType<LobbyIcon>().Select(static icon => icon.Picture).OfType<Sprite>()]);
    }

    /// <summary>Prizes come and go without a word to the icons' column.</summary>
    public void EachFrame() => _prize.Active = _hidden.Exists(static icon => icon.Alive() && icon.IsDue);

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
}
