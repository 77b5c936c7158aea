using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>Something that the win brings nearer: its name, its picture, and a bar on the way there.</summary>
public sealed class ProgressTile
{
    public const float PictureSize = 100;

    private const float BarHeight = 58, Rim = 20, BetweenPictures = 8, FillSeconds = 0.22f;

    private readonly SceneObject _content, _bar, _prize;
    private readonly SceneObject? _present;

    /// <param name="title">The name of the prize, or of the way to it.</param>
    /// <param name="prize">What stands at the end of the bar.</param>
    /// <param name="present">Shows where the player is, if there is room for it beside the prize.</param>
    public ProgressTile(string title, SceneObject prize, SceneObject? present = null)
    {
        (_prize, _present) = (prize, present);
        _bar = CountingBar(BarHeight * 4, BarHeight, out var progress);
        progress.MoveAlwaysFor(FillSeconds);
        progress.postProgressScenario = [Meanwhile(Pulse(prize, 1.2f))];
        Bar = progress;
        Whole = Card(Cream, 0, ProgressTiles.HighTile, _content = Group(0, 0, Title = Label(title, Ink, 0), _bar, prize).Fill());
        if (present != null)
            _content.Add(present);
        _content.Add(Check);
    }

    public SceneObject Whole { get; }
    public LocalizedText Title { get; }
    public ProgressBarComponent Bar { get; }

    /// <summary>False if the prize itself shows where the player is.</summary>
    public bool HasPresent { get; set; } = true;

    /// <summary>All but the card itself, so that the next prize can slide in.</summary>
    public SceneObject Content => _content;

    /// <summary>Lies on the prize once this is reached.</summary>
    public SceneObject Check { get; } = Icon("check", 62).SceneObject.Off();

    /// <summary>A high tile has the picture between name and bar, a low one has it beside them.</summary>
    internal void Fit(float width, float height)
    {
        Placing.RectOf(Whole).SizeDelta = new Vector2(width, height);
        var isHigh = height >= ProgressTiles.HighTile;
        var hasPresent = _present != null && HasPresent && (isHigh || width > ProgressTiles.Width / 2);
        if (_present != null)
            _present.Active = hasPresent;
        var pictures = hasPresent ? 2 * PictureSize + BetweenPictures : PictureSize;
        var words = width - 2 * Rim - (isHigh ? 0 : pictures + Rim);
        Placing.RectOf(Title).SizeDelta = Placing.RectOf(Title).SizeDelta with { X = words };
        Placing.RectOf(_bar).SizeDelta = new Vector2(words, BarHeight);
        var (middle, picture) = isHigh ? (0, 8) : ((width - words) / 2 - Rim, 0);
        Title.Top(isHigh ? 16 : 22, middle);
        _bar.Bottom(isHigh ? 22 : 26, middle);
        var last = isHigh ? (pictures - PictureSize) / 2 : Rim + pictures - (width + PictureSize) / 2;
        _prize.At(last, picture);
        _present?.At(last - PictureSize - BetweenPictures, picture);
        Check.At(last + PictureSize * 0.42f, picture - PictureSize * 0.32f);
    }
}

/// <summary>Shares the width among the tiles that there are.</summary>
public sealed class ProgressTiles : Component
{
    public const float Width = 880;
    internal const float HighTile = 282;

    private const float Gap = 20, LowTile = 176;
    private const int MostLow = 2;

    private readonly ProgressTile[] _tiles;

    public ProgressTiles(params IEnumerable<ProgressTile> tiles)
    {
        _tiles = [.. tiles];
        Row(Gap, [.. _tiles.Select(static tile => tile.Whole)]).With(this);
    }

    /// <summary>0 if there is none.</summary>
    public float Height { get; private set; }

    public void Arrange()
    {
        var shown = Array.FindAll(_tiles, static tile => tile.Whole.Active);
        Height = shown.Length == 0 ? 0 : shown.Length > MostLow ? HighTile : LowTile;
        Alike(shown.Select(static tile => tile.Title));
        foreach (var tile in shown)
            tile.Fit((Width - Gap * (shown.Length - 1)) / shown.Length, Height);
    }
}
