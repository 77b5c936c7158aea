/*
 * Recognises Arabic characters and breaks texts into lines by counting characters, not drawn
 * width. Both splitters walk from space to space and cut at an earlier space once a line grows too
 * long. SeparateRtlTextToLines builds a new text, while SeparateLinesAccordingToCharCount swaps
 * single characters and hands over to the former when the language reads from the right.
 */
using System.Text;

namespace Nelvora.Game.Presentation.Localization;

public static partial class LocalizationUtil
{
    /// <summary>
    /// Both ends of each range belong to it. Letters of other scripts that read from the right,
    /// such as Hebrew, don't count.
    /// </summary>
    public const char ArabicFirst = '\u0600', ArabicLast = '\u06FF';
    public const char ArabicExtendedFirst = '\u0870', ArabicExtendedLast = '\u08FF';
    public const char ArabicFormsAFirst = '\uFB50', ArabicFormsALast = '\uFDFF';
    public const char ArabicFormsBFirst = '\uFE70', ArabicFormsBLast = '\uFEFF';

    public static bool IsRtlCharacter(char c) => IsArabicCharacter(c);

    public static bool IsArabicCharacter(char c) => c is
        (>= ArabicFirst and <= ArabicLast) or (>= ArabicExtendedFirst and <= ArabicExtendedLast)
        or (>= ArabicFormsAFirst and <= ArabicFormsALast) or (>= ArabicFormsBFirst and <= ArabicFormsBLast);

    public static bool ContainsRtlLetter(string text) => text.Any(IsRtlCharacter);

    public static string ApplyRTLfix(string text, int lineCharacterLimit = 0)
    {
        if (!LocalizationManager.IsRight2Left || !ContainsRtlLetter(text))
            return text;
        var turned = LocalizationManager.ApplyRTLfix(text);
        // A limit of 0 means no splitting; any other adds a line feed at the end too.
        return lineCharacterLimit != 0 ? SeparateRtlTextToLines(turned, lineCharacterLimit) : turned;
    }

    /// <summary>
    /// Doesn't look for Arabic letters as ApplyRTLfix does, so Latin text is split as well while
    /// the language reads from the right.
    /// </summary>
    public static string CheckRtlTextAndSeparateLines(string text, int limit) =>
        LocalizationManager.IsRight2Left ? SeparateRtlTextToLines(text, limit) : text;

    public static void CheckRtlTextAndSeparateLines(Text textComponent, int limit) =>
        textComponent.Value = CheckRtlTextAndSeparateLines(textComponent.Value, limit);

    /// <summary>
    /// Lines of whole words, each ended by a line feed. Texts are kept as they are read, so the first words make the first line.
    /// </summary>
    public static string SeparateRtlTextToLines(string text, int limit)
    {
        var lines = new StringBuilder();
        // The line's beginning and the last space passed. A cut needs candidate > start, so a word
        // longer than the limit stays whole.
        var (start, candidate) = (0, 0);
        for (var space = text.IndexOf(' '); space >= 0; space = text.IndexOf(' ', space + 1))
        {
            // With "aa bb cc" and limit 5, the space at 5 cuts at 2, and the check after the loop
            // cuts at 5, giving three lines.
            if (space - start >= limit && candidate > start)
                EndLine(candidate);
            candidate = space;
        }
        // No space follows the last word, so the loop hasn't measured it.
        if (text.Length - start > limit && candidate > start)
            EndLine(candidate);
        // Runs even for an empty text, which becomes a single line feed.
        EndLine(text.Length);
        return lines.ToString();

        void EndLine(int end)
        {
            // After a cut, start rests on the space itself, which is trimmed here but counts
            // towards the next line's length.
            lines.Append(text.AsSpan(start, end - start).TrimStart(' ')).Append('\n');
            start = end;
        }
    }

    /// <summary>
    /// Replaces spaces by line feeds where the next word would go beyond the limit. The last word always stays beside the one before it.
    /// </summary>
    public static string SeparateLinesAccordingToCharCount(string text, int limit)
    {
        if (text.Length <= limit)
            return text;
        if (LocalizationManager.IsRight2Left)
            return CheckRtlTextAndSeparateLines(text, limit);
        var letters = text.ToCharArray();
        var (start, previous) = (0, 0);
        for (var space = text.IndexOf(' '); space >= 0; space = text.IndexOf(' ', space + 1))
        {
            // The search reads text, not letters, so replaced spaces don't disturb it. With "aa bb
            // cc dd" and limit 4, the spaces at 2 and 5 become line feeds, and "cc dd" stays
            // together.
            if (space - start > limit && previous > start)
                letters[start = previous] = '\n';
            previous = space;
        }
        return new string(letters);
    }
}
