/*
 * Picks a random congratulation and pairs its upper-case text with a key built from its index, so
 * reordering the messages changes their keys.
 */
using Data.DataBaseNS;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>The exclamation on a win screen.</summary>
public static class WinPraise
{
    public static (string Message, string Key) Choose()
    {
        var messages = GameSettingsData.CongratsMessages;
        var chosen = GameRandom.Shared.Range(0, messages.Length);
        return (messages[chosen].ToUpperInvariant(), $"win_screen_congrats_message_{chosen}");
    }
}
