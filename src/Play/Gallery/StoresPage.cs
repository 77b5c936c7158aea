/*
 * Shows the player's coins, progress and sessions as PlayerData has them, with buttons that change
 * them or kill the process. Each change goes to PlayerData first and is followed by Show, which
 * reads everything back, so the labels hold no values of their own. A handler that leaves out Show
 * would leave old numbers on the screen.
 */
using System.Diagnostics;
using Data.DataBaseNS;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>Shows what is stored of the player. Change a value, kill the game and open the page again, to see whether it was kept.</summary>
internal sealed class StoresPage : Component
{
    private readonly LocalizedText _coins, _levels, _sessions, _before;

    /// <summary>
    /// The two counters share their handlers with the buttons below, so a tap on the coin counter
    /// adds 100 coins too.
    /// </summary>
    private StoresPage() =>
        Screen(
            DaySky(),
            Column(40,
                Ribbon("What is kept", 760, Orange),
                Row(60, _coins = Counter("coin", "", 380, AddCoins), _levels = Counter("star", "", 320, WinLevel)),
                Panel(PopupWidth, 300,
                    _sessions = Label("", LargeInk, 860).Top(56),
                    _before = Label("", SmallInk, 900, lines: 2).Top(150)),
                Button("+100 coins", AddCoins, Blue, 760),
                Button("Win a level", WinLevel, Green, 760),
                Button("Kill the game", KillGame, Red, 760))
            .Top(190)).With(this);

    [Sample("stores")]
    public static SceneObject Create() => new StoresPage().Whole;

    protected override void OnStart()
    {
        // Comes before the first Show, so that the count includes the session that has just begun.
        // Opening the page again counts as another one, even without a restart.
        PlayerData.StartNewSession();
        Show();
    }

    private void AddCoins()
    {
        PlayerData.AddToCoin(100);
        Show();
    }

    private void WinLevel()
    {
        PlayerData.Progress++;
        Show();
    }

    /// <summary>Kills the process without saving: everything that isn't on the disk yet is lost.</summary>
    private static void KillGame() => Process.GetCurrentProcess().Kill();

    private void Show()
    {
        _coins.SetNonLocalizedText(PlayerData.Coin.ToLocalizedIntFormatNumber("N0"));
        _levels.SetNonLocalizedText($"{PlayerData.Progress}");
        _sessions.SetNonLocalizedText($"Sessions: {PlayerData.SessionCount}");
        // DateTime.MinValue means that there was no earlier session, and is replaced by words
        // instead of being shown as a date.
        _before.SetNonLocalizedText(
            PlayerData.LastSession == DateTime.MinValue ? "the first one" : $"the one before: {PlayerData.LastSession:d MMMM, HH:mm:ss}");
    }
}
