using Data.DataBaseNS;
using Nelvora.Engine.Hosting;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>What a win screen calls out.</summary>
public static class WinPraise
{
    /// <summary>Says that nothing is left, and is only said when that is true.</summary>
    private const int CleanSweep = 1;

    public static (string Message, string Key) Choose(WinScreenArguments won)
    {
        var messages = GameSettingsData.CongratsMessages;
        var fitting = Enumerable.Range(0, messages.Length).Where(praise => praise == CleanSweep == won.IsBoardEmpty).DefaultIfEmpty().ToList();
        var chosen = fitting[GameRandom.Shared.Range(0, fitting.Count)];
        return (messages[chosen].ToUpperInvariant(), $"win_screen_congrats_message_{chosen}");
    }
}
