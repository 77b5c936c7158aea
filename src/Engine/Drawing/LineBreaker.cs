namespace Nelvora.Engine.Drawing;

/// <summary>Cuts a text into lines that fit a width.</summary>
internal static class LineBreaker
{
    public readonly record struct Line(int Start, int End, float Width);

    public static List<Line> Break(string text, float[] advances, float maxWidth)
    {
        var lines = new List<Line>();
        for (int start = 0, end; start < text.Length; start = end)
        {
            end = EndOfLine(text, advances, start, maxWidth);
            lines.Add(new Line(start, end, WidthOf(text, advances, start, end)));
        }
        if (text.Length == 0 || text[^1] == '\n')
            lines.Add(new Line(text.Length, text.Length, 0));
        return lines;
    }

    private static int EndOfLine(string text, float[] advances, int start, float maxWidth)
    {
        var (width, lastBreak) = (0f, -1);
        for (var i = start; i < text.Length; i++)
        {
            if (text[i] == '\n')
                return i + 1;
            width += advances[i];
            if (width > maxWidth + 1e-4f && text[i] != ' ' && i > start)
                return lastBreak > start ? lastBreak : WholeCharacter(text, i);
            if (MayBreakAfter(text, i))
                lastBreak = i + 1;
        }
        return text.Length;
    }

    private static int WholeCharacter(string text, int index) => char.IsLowSurrogate(text[index]) ? index - 1 : index;

    private static bool MayBreakAfter(string text, int index)
    {
        if (text[index] is ' ' or '-')
            return true;
        if (index + 1 >= text.Length || char.IsHighSurrogate(text[index]))
            return false;
        var next = text[index + 1];
        return (IsIdeograph(text[index]) || IsIdeograph(next)) && next != ' ' && !IsClosing(next) && !IsOpening(text[index]);
    }

    /// <summary>Chinese and Japanese break between any two characters; Korean at its spaces.</summary>
    private static bool IsIdeograph(char character) => character is >= '\u2E80' and < '\uAC00' or >= '\uF900' and < '\uFB00' or >= '\uFF00' and < '\uFFA0';

    private static bool IsClosing(char character) => ",.!?:;)]}%\u3001\u3002\uFF0C\uFF0E\uFF01\uFF1F\uFF1A\uFF1B\uFF09\u300D\u300F\u3011\u30FC".Contains(character);
    private static bool IsOpening(char character) => "([{\uFF08\u300C\u300E\u3010".Contains(character);

    /// <summary>Spaces at the end take no room.</summary>
    private static float WidthOf(string text, float[] advances, int start, int end)
    {
        while (end > start && text[end - 1] is (' ' or '\n'))
            end--;
        var width = 0f;
        for (var i = start; i < end; i++)
            width += advances[i];
        return width;
    }
}
