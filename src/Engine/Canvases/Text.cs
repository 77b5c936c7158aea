using System.Globalization;
using System.Numerics;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Canvases;

/// <summary>
/// How one character is moved away from its place, for effects. It scales and turns (in radians) about the left end of its baseline.
/// </summary>
public record struct CharacterPose(Vector2 Offset, float Scale = 1, float Alpha = 1, float Angle = 0);

/// <summary>A text in the rectangle of its object.</summary>
public sealed partial class Text : Graphic, IMeasured
{
    private ShapedText? _shape;
    private TextLayout? _layout;
    private Vector2 _roomOfLayout;
    private Vector2? _freeSize;
    private float _fittingSize;
    private bool _endsEarly;
    private CharacterPose[]? _poses;

    /// <summary>May contain tags, which are read by <see cref="Markup"/>.</summary>
    public string Value
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value ?? "";
            Forget();
        }
    } = "";

    public TextStyle Style
    {
        get;
        set
        {
            if (field.Size != value.Size)
                Forget();
            field = value;
        }
    } = new(40, Color.White);

    /// <summary>How heavy the letters are.</summary>
    public FontAsset Font { get; set; } = FontAsset.Regular;

    public TextAlign Align { get; set { field = value; _layout = null; } } = TextAlign.Center;

    /// <summary>0 at the bottom, 1 at the top.</summary>
    public float VerticalAlign { get; set; } = 0.5f;
    public bool Wraps { get; set { field = value; _layout = null; } } = true;

    /// <summary>Becomes smaller, down to the least size, until it fits.</summary>
    public bool AutoSize { get; set { field = value; _layout = null; } }
    public float MinSize { get; set { field = value; _layout = null; } } = 18;

    /// <summary>A text that is too long even at the least size ends with "…", and loses its tags.</summary>
    public bool MayEndEarly { get; set { field = value; _layout = null; } }

    /// <summary>Moves the corners of all letters, in the object's own space.</summary>
    public Func<Vector2, Vector2>? Bend { get; set; }

    /// <summary>
    /// Set if the background changes below the text: up to this position, in the object's own space, the outline and the shadow have another colour.
    /// </summary>
    public (float End, Color Color)? OutlineBefore { get; set; }

    /// <summary>The text has got another layout.</summary>
    public event Action? Rebuilt;

    /// <summary>The visible text, without tags.</summary>
    public string ShownText => Shape.Source.Text;

    /// <summary>Lines, glyphs and links in their places, from the upper left corner of <see cref="TextBox"/>.</summary>
    public TextLayout Layout
    {
        get
        {
            var size = FittingSize;
            foreach (var peer in Peers)
                size = MathF.Min(size, peer.FittingSize);
            if (size != ShownSize)
            {
                _layout = LayOutAt(size, _roomOfLayout);
                Rebuilt?.Invoke();
            }
            return _layout!;
        }
    }

    /// <summary>Texts of equal rank: each is shown as small as the smallest of them.</summary>
    public IReadOnlyList<Text> Peers { get; set; } = [];

    /// <summary>The size at which it is shown, after fitting.</summary>
    public float ShownSize { get; private set; }

    /// <summary>Above 0, a group around the text gives it only the width that its words need, up to this one.</summary>
    public float MostWidth { get; set; }

    /// <summary>That width is the same for all numbers with as many digits.</summary>
    public bool HasEqualDigits { get; set; }

    public Vector2? PreferredSize =>
        MostWidth > 0 ? HuggingSize
        : Wraps && RectTransform.Size.X > 0 && SceneObject.Get<LayoutElement>() == null ? new Vector2(RectTransform.Size.X, Layout.Size.Y)
        : null;

    /// <summary>The area that the text covers, in the object's own space.</summary>
    public Rect TextBox
    {
        get
        {
            var (rect, size) = (RectTransform.Rect, Layout.Size);
            var y = rect.Y + (rect.Height - size.Y) * VerticalAlign;
            return new Rect(rect.X, y, rect.Width, size.Y);
        }
    }

    /// <summary>The size at which it would be shown if it stood alone.</summary>
    private float FittingSize
    {
        get
        {
            var room = RectTransform.Size;
            if (_layout == null || _roomOfLayout != room || _shape?.ReadsFromRight != RectTransform.IsMirrored)
            {
                _layout = LayOut(room);
                _roomOfLayout = room;
                _fittingSize = ShownSize;
                Rebuilt?.Invoke();
            }
            return _fittingSize;
        }
    }

    /// <summary>What a text needs, up to the most. If a peer must shrink, all need less.</summary>
    private Vector2 HuggingSize
    {
        get
        {
            var (size, share) = (_freeSize ??= FreeSize(), 1f);
            foreach (var peer in Peers)
            {
                if (peer.MostWidth > 0)
                    share = MathF.Min(share, peer.MostWidth / (peer._freeSize ??= peer.FreeSize()).X);
            }
            // A hair more than the words, or rounding makes them shrink.
            return size with { X = MathF.Min(size.X * share + 2, MostWidth) };
        }
    }

    private ShapedText Shape => _shape is { } known && known.ReadsFromRight == RectTransform.IsMirrored
        ? known
        : _shape = ShapeOf(Value);

    /// <summary>The link under a point of the object's own space.</summary>
    public string? LinkAt(Vector2 point) =>
        Layout.LinkAt((RectTransform.IsMirrored ? point with { X = 2 * RectTransform.Rect.Center.X - point.X } : point) - Origin);

    /// <summary>Moves a character of <see cref="ShownText"/> until the text changes.</summary>
    public void SetPose(int character, CharacterPose pose)
    {
        if (_poses == null || _poses.Length != ShownText.Length)
        {
            _poses = new CharacterPose[ShownText.Length];
            Array.Fill(_poses, new CharacterPose(Vector2.Zero));
        }
        _poses[character] = pose;
    }

    private ShapedText ShapeOf(string words) => new(words, GameHost.Current.Part<CanvasRenderer>().Fonts, Style.Size, RectTransform.IsMirrored);

    private void Forget()
    {
        _shape = null;
        _layout = null;
        _poses = null;
        _freeSize = null;
    }

    private Vector2 FreeSize()
    {
        var shape = HasEqualDigits ? ShapeOf(string.Concat(Value.Select(static letter => char.IsAsciiDigit(letter) ? '0' : letter))) : Shape;
        return new TextLayout(shape, Style.Size, float.PositiveInfinity, Align).Size;
    }

    private TextLayout LayOut(Vector2 room)
    {
        if (_endsEarly)
        {
            _shape = null;
            _endsEarly = false;
        }
        var layout = LayOutAt(Style.Size, room);
        if (!AutoSize || Fits(layout, room))
            return layout;
        var (small, large) = (MathF.Min(MinSize, Style.Size), Style.Size);
        for (var i = 0; i < 7; i++)
        {
            var middle = (small + large) / 2;
            if (Fits(LayOutAt(middle, room), room))
                small = middle;
            else
                large = middle;
        }
        layout = LayOutAt(small, room);
        return MayEndEarly && !Fits(layout, room) ? EndEarly(small, room) : layout;
    }

    private TextLayout EndEarly(float size, Vector2 room)
    {
        var (whole, layout) = (ShownText, LayOutAt(size, room));
        var letters = StringInfo.ParseCombiningCharacters(whole);
        _endsEarly = true;
        for (var kept = letters.Length - 1; kept > 0 && !Fits(layout, room); kept--)
        {
            _shape = ShapeOf(Markup.Escape(whole[..letters[kept]].TrimEnd()) + "…");
            layout = LayOutAt(size, room);
        }
        return layout;
    }

    private TextLayout LayOutAt(float size, Vector2 room)
    {
        ShownSize = size;
        return new TextLayout(Shape, size, Wraps ? room.X : float.PositiveInfinity, Align);
    }

    /// <summary>Words aren't cut to fit: rather the letters shrink.</summary>
    private static bool Fits(TextLayout layout, Vector2 room) =>
        !layout.CutsWords && layout.Size.X <= room.X + 0.5f && layout.Size.Y <= room.Y * 1.08f + 0.5f;
}
