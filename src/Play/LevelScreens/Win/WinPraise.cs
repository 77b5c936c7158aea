using Data.DataBaseNS;
using Nelvora.Engine.Hosting;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>The exclamation on a win screen.</summary>
public static class WinPraise
{
    private const int Done = 0, CleanSweep = 1, Wonderful = 2, MostStars = 3;

    public static (string Message, string Key) Choose(WinScreenArguments won, int stars = MostStars)
    {
        var messages = GameSettingsData.CongratsMessages;
        var fitting = Enumerable.Range(0, messages.Length).Where(praise => Fits(praise, won.IsBoardEmpty, stars)).DefaultIfEmpty().ToList();
        var chosen = fitting[GameRandom.Shared.Range(0, fitting.Count)];
        return (messages[chosen].ToUpperInvariant(), $"win_screen_congrats_message_{chosen}");
    }

    /// <summary>The words grow with the stars; that nothing is left is only said when it is true, and then always.</summary>
    private static bool Fits(int praise, bool isBoardEmpty, int stars) => praise switch
    {
        CleanSweep => isBoardEmpty,
        _ when isBoardEmpty => false,
        Done => stars < MostStars,
        Wonderful => stars > 1,
        _ => true,
    };
}
