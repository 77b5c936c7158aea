using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>Stands at the end of a column, for the icons that nobody would take in at a glance. A tap brings them. Its mark is red only while one of them has a prize to take.</summary>
public sealed class MoreIcons : Component, IEachFrame
{
    private const int AtAGlance = 3;

    private readonly LocalizedText _count = Label("", Number.At(80), 150);
    private readonly SceneObject _prize = Badge("!", 60).Whole.At(66, 66).Off();
    private List<IconView> _hidden = [];

    public MoreIcons()
    {
        var tile = Card(Sky, 160, 160, _count.At(0, 14), TileName("Events"), _prize);
        Pressable(tile, "more", () => Asked?.Invoke()).SceneObject.With(this);
        SceneObject.Active = false;
    }

    public event Action? Asked;

    /// <summary>How many of these icons are seen beside this one.</summary>
    public static int PlacesFor(int icons) => icons <= AtAGlance ? icons : AtAGlance - 1;

    /// <param name="count">How many it stands for; without any it isn't seen.</param>
    /// <param name="hidden">Those of them that can tell of a prize.</param>
    public void StandFor(int count, List<IconView> hidden)
    {
        _hidden = hidden;
        SceneObject.Active = count > 0;
        _count.SetNonLocalizedText($"+{count}");
    }

    /// <summary>Prizes come and go without a word to the icons' column.</summary>
    public void EachFrame() => _prize.Active = _hidden.Exists(static icon => icon.Alive() && icon.IsPrizeWaiting);
}
