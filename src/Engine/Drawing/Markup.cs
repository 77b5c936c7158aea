using System.Globalization;
using System.Text;

namespace Nelvora.Engine.Drawing;

/// <summary>The style that tags give to a part of a text.</summary>
public sealed record MarkupStyle(Color? Color = null, float Size = 1, bool Bold = false, string? Link = null, string? Sprite = null)
{
    public static readonly MarkupStyle Plain = new();
}

/// <summary>
/// Reads a text with tags: b, color=#RRGGBB, size=80% or size=40, link=id, sprite=name. Anything else in angle brackets is shown as it stands.
/// </summary>
public sealed class Markup
{
    /// <summary>Stands in the text for an inline picture.</summary>
    public const char Picture = '\uFFFC';

    /// <summary>Follows a "&lt;" that doesn't begin a tag. It is invisible.</summary>
    private const char NoTag = '\u200B';

    private readonly StringBuilder _text = new();
    private readonly List<MarkupStyle> _styles = [];
    private readonly Stack<(string Tag, MarkupStyle Before)> _open = new();
    private readonly float _baseSize;
    private MarkupStyle _style = MarkupStyle.Plain;

    public string Text { get; }
    public MarkupStyle StyleAt(int index) => _styles.Count == 0 ? MarkupStyle.Plain : _styles[index];

    private Markup(string source, float baseSize)
    {
        _baseSize = baseSize;
        Text = source;
        // Counters and clocks change all the time and have no tags.
        if (!source.Contains('<'))
            return;
        for (var i = 0; i < source.Length;)
        {
            if (source.AsSpan(i) is ['<', NoTag, ..])
            {
                Append('<', _style);
                i += 2;
                continue;
            }
            var end = source[i] == '<' ? source.IndexOf('>', i) : -1;
            if (end > 0 && Take(source.AsSpan(i + 1, end - i - 1)))
            {
                i = end + 1;
                continue;
            }
            Append(source[i++], _style);
        }
        Text = _text.ToString();
    }

    public static Markup Parse(string source, float baseSize) => new(source, baseSize);

    /// <summary>For typed text such as a player's name. It is shown literally, and doesn't affect the text behind it.</summary>
    public static string Escape(string typed) => typed.Replace("<", $"<{NoTag}");

    private void Append(char character, MarkupStyle style)
    {
        _text.Append(character);
        _styles.Add(style);
    }

    private bool Take(ReadOnlySpan<char> tag)
    {
        if (tag.Length > 0 && tag[0] == '/')
            return Close(tag[1..].ToString());
        var cut = tag.IndexOf('=');
        var name = (cut < 0 ? tag : tag[..cut]).ToString();
        var value = (cut < 0 ? "" : tag[(cut + 1)..].Trim('"')).ToString();
        if (name == "br")
        {
            Append('\n', _style);
            return true;
        }
        if (name == "sprite" && value.Length > 0)
        {
            Append(Picture, _style with { Sprite = value });
            return true;
        }
        if (StyleFor(name, value) is not { } style)
            return false;
        _open.Push((name, _style));
        _style = style;
        return true;
    }

    private MarkupStyle? StyleFor(string name, string value) => name switch
    {
        "b" => _style with { Bold = true },
        "color" when Color.TryHex(value, out var color) => _style with { Color = color },
        "size" when SizeOf(value) is { } size => _style with { Size = size },
        "link" => _style with { Link = value },
        _ => null,
    };

    private float? SizeOf(string value)
    {
        var isShare = value.EndsWith('%');
        if (!float.TryParse(value.TrimEnd('%'), CultureInfo.InvariantCulture, out var number) || number is not (> 0 and < 1000))
            return null;
        return isShare ? number / 100 : number / _baseSize;
    }

    /// <summary>Also closes tags that were opened inside of this one and never closed.</summary>
    private bool Close(string name)
    {
        if (!_open.Any(open => open.Tag == name))
            return false;
        while (_open.TryPop(out var open))
        {
            _style = open.Before;
            if (open.Tag == name)
                break;
        }
        return true;
    }
}
