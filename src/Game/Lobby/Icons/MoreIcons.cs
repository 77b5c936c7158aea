using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>
/// Stands at the end of a column, for the icons that nobody would take in at a glance. A tap brings them, another takes them away.
/// Its mark is red only while one of them has a prize to take.
/// </summary>
public sealed class MoreIcons : Component, IEachFrame
{
    public const int AtAGlance = 3;

    private readonly LocalizedText _count = Label("", Number.At(80), 150);
    private readonly SceneObject _cross = Icon("close", 84).SceneObject.At(0, 14).Off(), _prize = Badge("!").Whole.At(66, 66).Off();
    private readonly LocalizedText _name = TileName("Events");
    private List<IconView> _hidden = [];

    public MoreIcons()
    {
        var tile = TileCard(_count.At(0, 14), _name).Add(_cross).Add(_prize);
        Pressable(tile, "more", () => Asked?.Invoke()).SceneObject.With(this);
        SceneObject.Active = false;
    }

    public event Action? Asked;

    /// <summary>The player has asked for them, and looks at them.</summary>
    public bool AreSeen => SceneObject.Active && _cross.Active;

    /// <summary>How many of these icons are seen beside this one.</summary>
    public static int PlacesFor(int icons) => icons <= AtAGlance ? icons : AtAGlance - 1;

    /// <param name="icons">How many it stands for; without any it isn't seen.</param>
    /// <param name="areSeen">The player has asked for them.</param>
    /// <param name="hidden">Those of them that can tell of a prize.</param>
    public void StandFor(int icons, bool areSeen, List<IconView> hidden)
    {
        _hidden = hidden;
        SceneObject.Active = icons > 0;
        (_cross.Active, _count.SceneObject.Active) = (areSeen, !areSeen);
        var name = areSeen ? "Close" : "Events";
        _name.SetLocalization(name, name);
        // The back key looks for it.
        SceneObject.Name = areSeen ? "close" : "more";
        _count.SetNonLocalizedText($"+{icons}");
    }

    /// <summary>Prizes come and go without a word to the icons' column.</summary>
    public void EachFrame() => _prize.Active = _hidden.Exists(static icon => icon.Alive() && icon.IsDue);
}
