using System.Globalization;

namespace Nelvora.Engine.Drawing;

/// <summary>
/// Directions of mixed texts: odd levels run right to left. Covers letters, numbers and the neutral characters between them;
/// explicit embedding marks are not in use.
/// </summary>
internal static class Bidi
{
    private enum Kind : byte { Left, Right, Number, Neutral }

    /// <param name="text">Decides by its first letter.</param>
    /// <param name="isOnSuchPage">On a page that is read from right to left, a single such letter is enough, since a
    /// sentence may begin with a foreign name.</param>
    public static bool IsRightToLeft(string text, bool isOnSuchPage)
    {
        if (isOnSuchPage)
            return text.Any(static character => KindOf(character) == Kind.Right);
        foreach (var character in text)
        {
            switch (KindOf(character))
            {
                case Kind.Left: return false;
                case Kind.Right: return true;
            }
        }
        return false;
    }

    /// <summary>Returns the level of each character.</summary>
    public static byte[] Levels(string text, bool rightToLeft)
    {
        var levels = new byte[text.Length];
        if (!rightToLeft && !text.Any(character => KindOf(character) == Kind.Right))
            return levels;
        var kinds = text.Select(KindOf).ToArray();
        JoinNumbers(text, kinds);
        SettleNeutrals(kinds, rightToLeft ? Kind.Right : Kind.Left);
        for (var i = 0; i < levels.Length; i++)
            levels[i] = LevelOf(kinds[i], rightToLeft);
        return levels;
    }

    private static byte LevelOf(Kind kind, bool rightToLeft) => kind switch
    {
        Kind.Right => 1,
        Kind.Number => 2,
        Kind.Left => (byte)(rightToLeft ? 2 : 0),
        Kind.Neutral => (byte)(rightToLeft ? 1 : 0),
    };

    /// <summary>"1,190", "50%" and "$4.99" stay whole; a number in a Latin surrounding is part of it.</summary>
    private static void JoinNumbers(string text, Kind[] kinds)
    {
        var before = Kind.Left;
        for (var i = 0; i < kinds.Length; i++)
        {
            var isInNumber = (i > 0 && kinds[i - 1] == Kind.Number && ContinuesNumber(text, i))
                || (char.GetUnicodeCategory(text[i]) == UnicodeCategory.CurrencySymbol && i + 1 < text.Length && kinds[i + 1] == Kind.Number);
            if (kinds[i] == Kind.Neutral && isInNumber)
                kinds[i] = Kind.Number;
            if (kinds[i] is Kind.Left or Kind.Right)
                before = kinds[i];
            else if (kinds[i] == Kind.Number && before == Kind.Left && i > 0 && kinds.AsSpan(0, i).Contains(Kind.Left))
                kinds[i] = Kind.Left;
        }
    }

    private static bool ContinuesNumber(string text, int i) => text[i] switch
    {
        '%' => true,
        ',' or '.' or ':' or '/' => i + 1 < text.Length && KindOf(text[i + 1]) == Kind.Number,
        _ => false,
    };

    /// <summary>Neutral characters between two of the same direction take that direction; others take that of the whole text.</summary>
    private static void SettleNeutrals(Kind[] kinds, Kind whole)
    {
        for (int i = 0, end; i < kinds.Length; i = end)
        {
            end = i + 1;
            if (kinds[i] != Kind.Neutral)
                continue;
            while (end < kinds.Length && kinds[end] == Kind.Neutral)
                end++;
            var before = i > 0 ? Direction(kinds[i - 1]) : whole;
            var after = end < kinds.Length ? Direction(kinds[end]) : whole;
            Array.Fill(kinds, before == after ? before : whole, i, end - i);
        }
    }

    private static Kind Direction(Kind kind) => kind == Kind.Left ? Kind.Left : Kind.Right;

    private static Kind KindOf(char character) => character switch
    {
        >= '\u0660' and <= '\u0669' => Kind.Number,
        >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFF' => Kind.Right,
        >= '0' and <= '9' => Kind.Number,
        _ => char.IsLetter(character) ? Kind.Left : Kind.Neutral,
    };
}
