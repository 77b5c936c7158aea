using System.Runtime.CompilerServices;

namespace Nelvora.Desktop.Tests.House;

/// <summary>
/// A list of known faults, in a text file beside the tests. New faults make a test fail, and fixed ones must be removed from the list.
/// An indented line belongs to the last line without indentation. It ends with a number if the fault is there more than once.
/// </summary>
internal sealed class DebtList
{
    private const string Indent = "  ";

    private readonly string _file;
    private readonly List<string> _heads = [];
    private readonly Dictionary<(string Head, string Debt), int> _debts = [];

    public DebtList(string name, [CallerFilePath] string beside = "")
    {
        _file = Path.Combine(Path.GetDirectoryName(beside)!, name);
        foreach (var line in File.ReadLines(_file))
        {
            if (!line.StartsWith(Indent))
            {
                _heads.Add(line);
                continue;
            }
            var words = line.Trim().Split(' ');
            _debts.Add((_heads[^1], words[0]), words.Length > 1 ? int.Parse(words[1]) : 1);
        }
    }

    public IReadOnlyList<string> Heads => _heads;

    public void Settle(IReadOnlyDictionary<(string Head, string Debt), int> found, string advice)
    {
        var added = Lines(found.Where(debt => debt.Value > _debts.GetValueOrDefault(debt.Key)));
        Assert.True(added.Length == 0, $"{advice}\n{added}");
        var mended = Lines(
            _debts.Keys.Select(debt => KeyValuePair.Create(debt, found.GetValueOrDefault(debt))).Where(debt => debt.Value < _debts[debt.Key]));
        Assert.True(mended.Length == 0, $"Well done. Write these numbers into {_file}, and take out the lines with 0:\n{mended}");
    }

    private static string Lines(IEnumerable<KeyValuePair<(string Head, string Debt), int>> debts) =>
        string.Join('\n', debts.Select(static debt => $"{debt.Key.Head}: {debt.Key.Debt} {debt.Value}").Order(StringComparer.Ordinal));
}
