/*
 * Checks the text helpers: lists of numbers, versions, seconds, times of day, enum names for the
 * backend, and random player names. Most cases are tables in which null stands for a failed parse.
 * Only the test for names needs a host and a folder on disk, because the names are read from a
 * file in the content folder.
 */
using System.Runtime.Serialization;
using DefaultNamespace;
using Nelvora.Core.Texts;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using QRX_Ordino.Scripts;

namespace Nelvora.Core.Tests.Texts;

public class TextTests
{
    /// <summary>
    /// Spaces after a comma and negative numbers are accepted, but a single empty or unreadable
    /// part spoils the whole list.
    /// </summary>
    [Theory]
    [InlineData("3,5,2,7,10", "3 5 2 7 10")]
    [InlineData("-50, 50, 5", "-50 50 5")]
    [InlineData("1,,2", null)]
    [InlineData("1,x", null)]
    public void AListOfNumbersIsWholeOrNothing(string text, string? expected) =>
        Assert.Equal(expected, UtilityFunctions.StringToIntList(text) is { } list ? string.Join(" ", list) : null);

    /// <summary>
    /// The dots are dropped and the digits joined, so 2.10.0 gives 2100. A letter makes the parse
    /// fail.
    /// </summary>
    [Theory]
    [InlineData("1.2.3", 123)]
    [InlineData("2.10.0", 2100)]
    [InlineData("1.2b", null)]
    public void AVersionIsItsDigits(string text, int? expected) =>
        Assert.Equal(expected, UtilityFunctions.TryParseAppVersion(text, out var version) ? (int?)version : null);

    /// <summary>
    /// Parts are compared as numbers: 3.9.1 is below 3.10.0 because 9 &lt; 10. A missing part
    /// counts as 0, so 4.0 equals 4 and 4 is below 4.0.1. An unreadable or empty version gives
    /// null.
    /// </summary>
    [Theory]
    [InlineData("2.0.0", "1.10.0", 1)]
    [InlineData("3.9.1", "3.10.0", -1)]
    [InlineData("4.0", "3.10.0", 1)]
    [InlineData("4.0", "4", 0)]
    [InlineData("4", "4.0.1", -1)]
    [InlineData("1.2b", "1.2", null)]
    [InlineData("1.2", "", null)]
    public void VersionsAreComparedPartByPart(string version, string other, int? expected) =>
        Assert.Equal(expected, UtilityFunctions.CompareVersions(version, other));

    /// <summary>
    /// The value is rounded, not cut: 3.96 becomes 4.0.
    /// </summary>
    [Theory]
    [InlineData(3.96f, "4.0")]
    [InlineData(0.04f, "0.0")]
    [InlineData(12.34f, "12.3")]
    public void SecondsHaveOneDecimal(float seconds, string expected) => Assert.Equal(expected, UtilityFunctions.GetSecondsString(seconds));

    [Theory]
    [InlineData("level 42 of 7", 42)]
    [InlineData("none", null)]
    public void TheFirstNumberOfATextIsFound(string text, int? expected) =>
        Assert.Equal(expected, StringUtilities.TryParseAnyInt(text, out var number) ? (int?)number : null);

    /// <summary>
    /// 14 * 60 + 30 = 870. An hour of 24, a one-digit minute and null all give 0, so the result
    /// cannot be told apart from midnight.
    /// </summary>
    [Theory]
    [InlineData("14:30", 870)]
    [InlineData("24:00", 0)]
    [InlineData("9:5", 0)]
    [InlineData(null, 0)]
    public void ATimeOfDayBecomesMinutes(string? text, int minutes) => Assert.Equal(minutes, Durations.ConvertStringHourToMinutes(text));

    [Fact]
    public void ReasonsHaveTheirNamesForTheBackend()
    {
        Assert.Equal("pass&seasonal_pass", Reason.Pass.GetEnumMemberValue());
        // A member without the attribute and a number outside the enum both give an empty text,
        // not an exception.
        Assert.Equal(("", ""), (Reason.Unknown.GetEnumMemberValue(), ((Reason)9).GetEnumMemberValue()));
    }

    [Fact]
    public void MadeUpPlayersHaveShortNamesEvenWhenTheListRunsOut()
    {
        using var host = new GameHost();
        var folder = Directory.CreateTempSubdirectory();
        // Must be set before the names are asked for, as the file is looked up there.
        host.Part<GameFolders>().Content = folder.FullName;
        File.WriteAllText(Path.Combine(folder.FullName, "ShortNames.json"), """{ "names": ["Ada", "Bo", "Maximiliane"] }""");
        // The names come in random order and are sorted for the comparison.
        Assert.Equal(["Ada", "Bo", "Maximiliane"], NameListUtils.GetRandomNames(3).Order());
        // Maximiliane has 11 letters, over the limit of 10, yet three user names are still
        // delivered. Asking for four is more than the list holds and throws.
        Assert.All(NameListUtils.GetRandomUserNames(3), name => Assert.InRange(name.Length, 2, 10));
        Assert.Throws<ArgumentException>(() => NameListUtils.GetRandomUserNames(4));
        folder.Delete(recursive: true);
    }

    private enum Reason
    {
        Unknown,
        [EnumMember(Value = "pass&seasonal_pass")] Pass,
    }
}
