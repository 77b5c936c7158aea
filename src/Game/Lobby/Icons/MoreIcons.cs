using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>Stands at the end of a column, for the icons that nobody would take in at a glance. A tap brings them. It has no red mark: with one on each, nobody looks at any.</summary>
public sealed class MoreIcons : Component
{
    private const int AtAGlance = 3;

    private readonly LocalizedText _count = Label("", Number.At(80), 150);

    public MoreIcons()
    {
        var tile = Card(Sky, 160, 160, _count.At(0, 14), TileName("Events"));
        Pressable(tile, "more", () => Asked?.Invoke()).SceneObject.With(this);
        SceneObject.Active = false;
    }

    public event Action? Asked;

    /// <summary>How many of these icons are seen beside this one.</summary>
    public static int PlacesFor(int icons) => icons <= AtAGlance ? icons : AtAGlance - 1;

    /// <param name="hidden">How many it stands for; without any it isn't seen.</param>
    public void StandFor(int hidden)
    {
        SceneObject.Active = hidden > 0;
        _count.SetNonLocalizedText($"+{hidden}");
    }
}
