using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Storage;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Outside.Advertising;

/// <summary>
/// All that lies on an advertised board, each thing cut out of a picture of the real one. Its file in content/adverts tells, in pixels
/// from the upper left: where a thing lies, its size, and where the sheet shows it; those that are farther away come first.
/// </summary>
/// <param name="size">The board's size.</param>
internal sealed class BoardThings(string board, Vector2 size) : Graphic, IDisposable
{
    private const float FallSeconds = 0.35f;

    /// <summary>A share of the hole's reach. Things that are nearer to its middle fall in.</summary>
    private const float Brink = 0.8f;

    private static readonly Vector2 Sheet = new(1088);

    private readonly Thing[] _things = [.. GameHost.Current.Part<ContentResources>().Load<List<float[]>>($"adverts/{board}")!.Select(one => new Thing(
        new Rect(one[0] - size.X / 2, size.Y / 2 - one[1] - one[3], one[2], one[3]), new Vector2(one[4], one[5])))];

    private RenderPicture? _sheet;
    private uint _texture;
    private Vector2 _hole;

    /// <param name="reach">The hole's reach, from its middle.</param>
    /// <param name="back">How far the scene has been reset, from 0 to 1.</param>
    public void Follow(Vector2 hole, Vector2 reach, float seconds, float back)
    {
        _hole = hole;
        foreach (var one in _things)
        {
            var fits = one.Place.Width < 2 * reach.X && ((one.Place.Center - hole) / reach).Length() < Brink;
            one.Fall = back > 0
                ? MathF.Min(one.Fall, 1 - back) : (one.Fall > 0 && !one.IsBack) || fits ? MathF.Min(one.Fall + seconds / FallSeconds, 1) : 0;
            one.IsBack = back > 0;
        }
    }

    protected override void Draw(Brush brush)
    {
        if (_sheet?.Size != RenderPicture.PixelsOf(Sheet, brush.Atlas.Scale))
        {
            Dispose();
            _sheet = RenderPicture.Painted(Sheet, brush.Atlas.Scale, (canvas, sheet) => DrawFile(canvas, sheet, $"adverts/{board}Things"));
            _texture = brush.PartOf(_sheet.AsSprite(board, Sheet.Y)).Texture;
        }
        foreach (var one in _things)
        {
            if (one.Fall >= 1)
                continue;
            var (part, shrunk) = (one.Place.Size, 1 - Ease.InQuad.At(one.Fall));
            var middle = one.IsBack ? one.Place.Center : Vector2.Lerp(one.Place.Center, _hole, one.Fall * 0.7f);
            // The texture's rows run up.
            var (min, max) = (one.OnSheet / Sheet, (one.OnSheet + part) / Sheet);
            brush.Draw(
                new TexturePart(_texture, new(min.X, 1 - min.Y), new(max.X, 1 - max.Y)),
                Rect.Between(middle - part / 2 * shrunk, middle + part / 2 * shrunk), Tint, Tint);
        }
    }

    protected override void OnDisable() => Dispose();

    public void Dispose()
    {
        _sheet?.Dispose();
        _sheet = null;
    }

    private sealed record Thing(Rect Place, Vector2 OnSheet)
    {
        public float Fall { get; set; }
        public bool IsBack { get; set; }
    }
}
