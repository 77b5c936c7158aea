using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;

namespace Modules.Level.Scripts;

/// <summary>Won days of the calendar that the backend hasn't confirmed yet. Only the backend keeps which days are won.</summary>
public sealed class UnsentDays(Preferences preferences, IUserInfo user) : UnsentLetters(preferences, user, "UnsentDaysWon")
{
    public const string Puzzle = "dailyPuzzleV2", Month = "id", Day = "completedDay";

    public IEnumerable<int> Of(string month) =>
        ReadOwn().Select(static letter => letter["payload"]?["features"]?[Puzzle])
            .Where(won => (string?)won?[Month] == month)
            .Select(static won => (int)won![Day]!);
}
