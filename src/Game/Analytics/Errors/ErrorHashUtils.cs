/*
 * Reduces an error to a short hash, which ErrorReporter adds to its reports as "errorHash". A
 * stack trace is first brought to a list of class and method names, from which generated parts are
 * removed; without one, the caller or the message is hashed. The order of the replacements and the
 * patterns themselves decide the result, so a change to them gives known errors new hashes.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Nelvora.Game.Analytics.Errors;

/// <summary>Equal errors have equal hashes, even if line numbers and generated names differ.</summary>
public static partial class ErrorHashUtils
{
    public static string? GetErrorHash(string? stackTrace, string? callerPath, string? callerName)
    {
        if (!string.IsNullOrWhiteSpace(stackTrace))
            return GenerateHashFromString(FormatStackTrace(stackTrace));
        // One of the two is enough. Only the file's name counts, so the same source in another
        // folder gives the same hash.
        return IsBlank(callerPath, callerName) ? null : GenerateHashFromString($"{Path.GetFileName(callerPath)}:{callerName}");
    }

    /// <summary>
    /// The message goes in unchanged, so messages that differ in one number get different hashes.
    /// Null comes back only if all three texts are blank.
    /// </summary>
    public static string? GetErrorHashFromMessage(string? message, string? callerPath, string? callerName) =>
        IsBlank(message, callerPath, callerName) ? null : GenerateHashFromString($"{message}\n{callerPath}\n{callerName}");

    /// <summary>Only used to compare errors, so it needn't be secure.</summary>
    public static string GenerateHashFromString(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>Class and method of each frame.</summary>
    public static string FormatStackTrace(string stackTrace) =>
        string.Join(
            '|',
            Frame()
                .Matches(stackTrace)
                .Select(static frame => $"{Words(ClassOf(frame.Groups["class"].Value))}:{Words(MethodOf(frame.Groups["method"].Value))}"));

    private static bool IsBlank(params string?[] texts) => Array.TrueForAll(texts, string.IsNullOrWhiteSpace);

    private static string ClassOf(string text)
    {
        // This must come before the other replacements: "Shop/<Buy>d__5" becomes
        // "Shop_anonymousInvoke_Buy" here. If the inner name were replaced first, the part after
        // the slash would end as "_generic" and lose "Buy".
        if (Generic().Match(text) is { Success: true } generic)
        {
            var named = Anonymous().Match(generic.Value);
            text = Generic().Replace(text, named.Success ? $"_anonymousInvoke_{named.Groups["name"].Value}" : "_generic");
        }
        if (Anonymous().Match(text) is { Success: true } anonymous)
            text = Anonymous().Replace(text, $"_anonymousInvoke_{anonymous.Groups["name"].Value}");
        // Catches what the pattern above misses: "Shop+<>c__DisplayClass3_0" becomes
        // "Shop+anonymousClass".
        return MadeUp().Replace(text, "anonymousClass");
    }

    /// <summary>
    /// "&lt;Buy&gt;b__12_0" becomes "lambda_Buy", and Words then makes "lambda.Buy" of it.
    /// </summary>
    private static string MethodOf(string text) =>
        Anonymous().Match(text) is { Success: true } lambda ? $"lambda_{lambda.Groups["name"].Value}" : text;

    private static string Words(string text) => string.Join('.', Word().Matches(text).Select(static word => word.Value));

    /// <summary>
    /// The class part takes as much as it can, so "Game.Shop.Buy(" gives the class "Game.Shop" and
    /// the method "Buy".
    /// </summary>
    [GeneratedRegex(@"(?<class>[^\(\)\: ]+)(\:|\.)(?<method>[^\(\)\:\. ]+)(\(| \()")]
    private static partial Regex Frame();

    [GeneratedRegex(@"(?<data>`[^\.]+|\/[^\:]+)")]
    private static partial Regex Generic();

    // With all digits instead of only 0 and 9, some known errors would get new hashes.
    [GeneratedRegex(@"\<(?<name>.*)\>[A-Za-z0_9]+_[0-9]+")]
    private static partial Regex Anonymous();

    [GeneratedRegex(@"\<.*_[0-9]+")]
    private static partial Regex MadeUp();

    /// <summary>
    /// A word needs a letter and at least one more character, so single letters and bare numbers
    /// drop out of the hash.
    /// </summary>
    [GeneratedRegex("[a-zA-Z][a-zA-Z0-9]+")]
    private static partial Regex Word();
}
