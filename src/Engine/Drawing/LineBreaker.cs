namespace Nelvora.Engine.Drawing;

/// <summary>Cuts a text into lines that fit a width.</summary>
internal sealed class LineBreaker(string text, float[] advances)
{
    public readonly record struct Line(int Start, int End, float Width);

    /// <summary>Ends a phrase wherever it stands.</summary>
    private const char Object = '\u3092';

    private readonly bool _isJapanese = text.AsSpan().ContainsAnyInRange('\u3040', '\u30FF');
    private bool _keepsSentencesApart;

    /// <summary>Puts as many words as possible into each line.</summary>
    public List<Line> Break(float maxWidth) => Break(maxWidth, 0, text.Length);

    private List<Line> Break(float maxWidth, int from, int to)
    {
        var lines = new List<Line>();
        for (int start = from, end; start < to; start = end)
        {
            end = EndOfLine(start, maxWidth);
            lines.Add(new Line(start, end, WidthOf(start, end)));
        }
        if (to == text.Length && (text.Length == 0 || text[^1] == '\n'))
            lines.Add(new Line(text.Length, text.Length, 0));
        return lines;
    }

    /// <summary>Starts each sentence on a new line if that needs no more lines. Later calls follow the same choice.</summary>
    public List<Line> BySentence(List<Line> lines, float maxWidth)
    {
        _keepsSentencesApart = lines.Count > 1;
        if (_keepsSentencesApart && Break(maxWidth) is var apart && apart.Count == lines.Count)
            return apart;
        _keepsSentencesApart = false;
        return lines;
    }

    /// <summary>Uses the same number of lines, but with similar lengths, so that the last one isn't a single word.</summary>
    public List<Line> Even(List<Line> lines)
    {
        if (!_keepsSentencesApart)
            return EvenOut(lines);
        var even = new List<Line>();
        for (int first = 0, next; first < lines.Count; first = next)
        {
            for (next = first + 1; next < lines.Count && !EndsSentence(lines[next - 1].End - 1); next++) { }
            even.AddRange(EvenOut(lines[first..next]));
        }
        return even;
    }

    private List<Line> EvenOut(List<Line> lines)
    {
        if (lines.Count < 2)
            return lines;
        var (narrow, wide) = (WidestWord(), lines.Max(static line => line.Width));
        for (var i = 0; i < 6 && narrow < wide; i++)
        {
            var middle = (narrow + wide) / 2;
            var tried = Break(middle, lines[0].Start, lines[^1].End);
            if (tried.Count == lines.Count)
            {
                lines = tried;
                wide = middle;
            }
            else
                narrow = middle;
        }
        return lines;
    }

    /// <summary>
    /// Uses the same number of lines, each as full as possible, without a short last line, or a single word on it if that can be avoided.
    /// </summary>
    public List<Line> Full(List<Line> lines)
    {
        const float leastOfLast = 0.4f;
        List<Line>? longEnough = null;
        // Narrower, and it would cut a word that has room. A blank text has none.
        var (full, width, narrowest) = (lines, lines.Max(static line => line.Width), MathF.Max(WidestWord() - 1e-4f, 0.01f));
        for (; full.Count == lines.Count && width >= narrowest; full = Break(width *= 0.97f))
        {
            if (full[^1].Width < width * leastOfLast)
                continue;
            longEnough ??= full;
            if (text.AsSpan()[full[^1].Start..full[^1].End].Trim().Contains(' '))
                return full;
        }
        return longEnough ?? Even(lines);
    }

    /// <summary>Whether a line that ends there had no room for its last word.</summary>
    public bool CutsWordAt(int end) => end > 0 && end < text.Length && text[end - 1] != '\n' && !MayBreakAfter(end - 1);

    private int EndOfLine(int start, float maxWidth)
    {
        var (width, lastBreak) = (0f, -1);
        for (var i = start; i < text.Length; i++)
        {
            if (text[i] == '\n')
                return i + 1;
            width += advances[i];
            if (width > maxWidth + 1e-4f && text[i] != ' ' && WholeCharacter(i) > start)
                return lastBreak > start ? lastBreak : WholeCharacter(i);
            if (_keepsSentencesApart && EndsSentence(i))
                return i + 1;
            if (MayBreakAfter(i))
                lastBreak = i + 1;
        }
        return text.Length;
    }

    /// <summary>Includes the space after it, if there is one. A number with a point is an ordinal in some languages.</summary>
    private bool EndsSentence(int index)
    {
        if (index < 2 || index + 1 >= text.Length || !MayBreakAfter(index) || text[index + 1] is ' ' or '\n')
            return false;
        return text[index] is '。' or '！' or '？'
            || (text[index] == ' ' && text[index - 1] is '.' or '!' or '?' or '؟' && !char.IsAsciiDigit(text[index - 2]));
    }

    private float WidestWord()
    {
        var (widest, width) = (0f, 0f);
        for (var i = 0; i < text.Length; i++)
        {
            var isEnd = text[i] == '\n' || MayBreakAfter(i);
            if (!isEnd || text[i] is not (' ' or '\n'))
                width += advances[i];
            widest = MathF.Max(widest, width);
            if (isEnd)
                width = 0;
        }
        return widest;
    }

    private int WholeCharacter(int index) => char.IsLowSurrogate(text[index]) ? index - 1 : index;

    private bool MayBreakAfter(int index)
    {
        // No line may begin with a dash or an exclamation mark. In French, there is a space before it.
        if (text[index] == ' ')
            return index + 1 >= text.Length || !IsClosing(text[index + 1]);
        if (text[index] == '-')
            return true;
        if (index + 1 >= text.Length || char.IsHighSurrogate(text[index]))
            return false;
        var (letter, next) = (text[index], text[index + 1]);
        if (!(IsIdeograph(letter) || IsIdeograph(next)) || next == ' ' || IsClosing(next) || IsOpening(letter))
            return false;
        // Japanese has no spaces. But its phrases usually end in hiragana, and begin with another kind of letter.
        return !_isJapanese
            || (IsClosing(letter) && !IsKatakana(letter))
            || letter == Object
            || (IsHiragana(letter) && !IsHiragana(next) && !IsPolite(letter));
    }

    /// <summary>Chinese breaks between any two characters; Korean at its spaces.</summary>
    private static bool IsIdeograph(char character) =>
        character is >= '\u2E80' and < '\uAC00' or >= '\uF900' and < '\uFB00' or >= '\uFF00' and < '\uFFA0';

    private static bool IsHiragana(char character) => character is >= '\u3040' and < '\u30A0';
    private static bool IsKatakana(char character) => character is >= '\u30A0' and < '\u3100';

    /// <summary>True for the Japanese prefixes of politeness, which belong to the next word.</summary>
    private static bool IsPolite(char character) => character is '\u304A' or '\u3054';
    private static bool IsClosing(char character) =>
        ",.!?:;)]}%\u00BB\u2013\u2014\u3001\u3002\uFF0C\uFF0E\uFF01\uFF1F\uFF1A\uFF1B\uFF09\u300D\u300F\u3011\u30FC".Contains(character);
    private static bool IsOpening(char character) => "([{\uFF08\u300C\u300E\u3010".Contains(character);

    /// <summary>Spaces at the end take no room.</summary>
    private float WidthOf(int start, int end)
    {
        while (end > start && text[end - 1] is (' ' or '\n'))
            end--;
        var width = 0f;
        for (var i = start; i < end; i++)
            width += advances[i];
        return width;
    }
}
