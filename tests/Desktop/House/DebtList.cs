using System.Runtime.CompilerServices;

namespace Nelvora.Desktop.Tests.House;

/// <summary>
/// What isn't yet as it should be, in a text file beside the tests. Nothing may be added, and whoever mends something takes its line out.
/// An indented line belongs to the one above it that isn't.
/// </summary>
internal sealed class DebtList
{
    private const string Indent = "  ";

    private readonly string _file;
    private readonly List<string> _heads = [];
    private readonly HashSet<(string Head, string Debt)> _debts = [];

    public DebtList(string name, [CallerFilePath] string beside = "")
    {
        _file = Path.Combine(Path.GetDirectoryName(beside)!, name);
        foreach (var line in File.ReadLines(_file))
        {
            if (line.StartsWith(Indent))
                _debts.Add((_heads[^1], line[Indent.Length..]));
            else
                _heads.Add(line);
        }
    }

    public IReadOnlyList<string> Heads => _heads;

    public void Settle(IReadOnlySet<(string Head, string Debt)> found, string advice)
    {
        var added = Lines(found.Except(_debts));
        Assert.True(added.Count == 0, $"{advice}\n{string.Join('\n', added)}");
        var mended = _debts.Except(found).Select(static debt => $"{debt.Debt} below {debt.Head}").Order(StringComparer.Ordinal).ToList();
        Assert.True(mended.Count == 0, $"Well done. Take these lines out of {_file}:\n{string.Join('\n', mended)}");
    }

    private static List<string> Lines(IEnumerable<(string Head, string Debt)> debts) =>
        [.. debts.Select(debt => Indent + debt.Debt).Order(StringComparer.Ordinal)];
}
