/*
 * Tests the settings in the lobby and within a level: switches, language, the back key and the
 * pause. The constructor opens the lobby for each test, and the helpers at the end lead from there
 * into the settings or a level and back. Within a level, the level's timer tells whether the game
 * really waits. Texts are found by the words on the screen, so the helpers need them in the
 * current language.
 */
using Core.Event;
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Inputs;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens;
using Raylib_cs;

namespace Nelvora.Game.Tests.Settings;

public sealed class SettingsTests : IDisposable
{
    private readonly WholeGame _game = new(static () => PlayerData.Progress = 4);

    public SettingsTests() => _game.OpenLobby();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void SwitchesAreKeptAndAnotherLanguageIsOnEveryScreen()
    {
        OpenSettings("Settings");
        _game.Finger.Tap("sound");
        _game.Finger.Tap("vibration");
        _game.Host.Run(0.5f);
        // Only sound and vibration were tapped, so music must still be on.
        Assert.Equal((true, false, false), (PlayerData.IsMusicOn, PlayerData.IsSoundOn, VibrationManager.IsVibrating));
        Choose("Deutsch");
        // The lobby's button is now "Spielen", which shows that the change has reached this screen
        // too.
        WaitForLobby("Spielen");
        Assert.Equal("de", LocalizationManager.CurrentLanguageCode);
        // Checked again, because changing the language must not reset the switches.
        Assert.Equal((true, false, false), (PlayerData.IsMusicOn, PlayerData.IsSoundOn, VibrationManager.IsVibrating));

        // English is the first language of the list, but can also be chosen.
        OpenSettings("Einstellungen");
        Choose("English");
        WaitForLobby("Play");
        Assert.NotEqual(0, LocalizationUtil.CurrentLocalizationId);
    }

    [Theory]
    [InlineData("Language")]
    [InlineData("Legal")]
    public void TheBackKeyLeadsFromAPageOfTheSettingsToTheirList_AndOnlyThenOut(string page)
    {
        OpenSettings("Settings");
        _game.Finger.Tap(page);
        _game.Host.Run(0.5f);
        // "Music" is only on the settings' list, so it tells the list from its pages.
        Assert.False(_game.Finger.Sees("Music"));
        PressBack();
        Assert.True(_game.Finger.Sees("Music"));
        PressBack();
        Assert.Equal(ScreenManager.LobbyScreen, UIContainer.Instance!.screenManager!.Peek()?.GetName());

        void PressBack()
        {
            _game.Host.Part<KeyInput>().Press(KeyboardKey.Escape);
            _game.Host.Run(1);
        }
    }

    [Fact]
    public void ALevelWaitsWhileItsSettingsAreOpen()
    {
        var clock = BeginLevel();
        _game.Finger.Tap("gear");
        _game.Host.Run(1);
        Assert.False(clock.IsTimerActive.Value);
        _game.Finger.Tap("Home");
        _game.Until(() => _game.Finger.Sees("Quit"));
        // Closing the question whether to quit must lead back to the pause, not into the running
        // level.
        _game.Finger.Tap("close");
        _game.Host.Run(2);
        Assert.False(clock.IsTimerActive.Value);
        _game.Finger.Tap("Home");
        _game.Until(() => _game.Finger.Sees("Quit"));
        _game.Host.Run(2);
        _game.Finger.Tap("Quit");
        WaitForLobby("Play");
        // Quitting costs a life. This counts on the player having had all of them, so with a
        // maximum of 5, 4 would be left.
        Assert.Equal(LifeSystemData.MaxLifeCount - 1, LifeSystemData.CurrentLifeCount);
    }

    /// <summary>The background isn't darkened there.</summary>
    [Fact]
    public void NothingOfADailyLevelCanBeTappedBehindItsSettings()
    {
        BeginLevel();
        // Changes the state once the level runs, before the gear is tapped, so that its settings
        // open as in a daily level.
        GameStateManager.Instance!.SetGameState(GameState.DAILYQUEST);
        _game.Finger.Tap("gear");
        _game.Host.Run(1);
        Assert.True(_game.Finger.Sees("Paused"));
        // The gear is still visible behind the settings, but a tap must not get through to it.
        Assert.False(_game.Finger.TryTap("gear"));
    }

    [Fact]
    public void ALevelIsPausedWhenThePlayerReturns()
    {
        var clock = BeginLevel();
        // The second round comes back while the settings are already open. They must not be opened
        // twice, or the single "Continue" below would only uncover another popup.
        foreach (var _ in Enumerable.Range(0, 2))
        {
            _game.Host.SetPaused(true);
            _game.Host.SetPaused(false);
            _game.Host.Run(1);
            Assert.Equal("SettingsPopupInLevel", UIContainer.Instance!.screenManager!.Peek()?.GetName());
            Assert.False(clock.IsTimerActive.Value);
        }
        _game.Finger.Tap("Continue");
        _game.Host.Run(1);
        Assert.Equal("HoleGamePlayScreen", UIContainer.Instance!.screenManager!.Peek()?.GetName());
        LevelManager.Instance!.LevelFail(new(FailReason.TIMESISUP, 0, 0, 0));
        _game.Host.Run(2);
        // Remembers whichever screen follows the loss. Coming back must leave it on top instead of
        // covering it with the pause.
        var lost = UIContainer.Instance!.screenManager!.Peek()?.GetName();
        _game.Host.SetPaused(true);
        _game.Host.SetPaused(false);
        _game.Host.Run(1);
        Assert.Equal(lost, UIContainer.Instance!.screenManager!.Peek()?.GetName());
    }

    [Fact]
    public void AWonLevelHasNoPause()
    {
        BeginLevel();
        LevelManager.Instance!.LevelWin(new(GameState.NORMALSEQUENCE));
        // Pauses right after the win, without a frame in between, when the level's screen may not
        // have changed yet.
        _game.Host.SetPaused(true);
        _game.Host.SetPaused(false);
        Assert.False(UIContainer.Instance!.screenManager!.IsScreenActive("SettingsPopupInLevel"));
    }

    /// <summary>
    /// The entry is the word in the current language, such as "Einstellungen" after German was
    /// chosen.
    /// </summary>
    private void OpenSettings(string entry)
    {
        _game.Finger.Tap("gear");
        _game.Host.Run(1);
        _game.Finger.Tap(entry);
        _game.Host.Run(1);
    }

    private void Choose(string language)
    {
        _game.Host.Run(0.5f);
        _game.Finger.Tap("language");
        _game.Host.Run(0.5f);
        _game.Finger.Tap(language);
    }

    /// <summary>
    /// Needs the lobby in English. The first "Play" opens the popup for boosters, the second starts
    /// the level, and the explanation is tapped away so that it doesn't cover the gear. Returns the
    /// timer of the level that is now running.
    /// </summary>
    private ITimeBaseLevelTimerController BeginLevel()
    {
        _game.Finger.Tap("Play");
        _game.Until(() => UIContainer.Instance!.screenManager!.IsScreenActive("PreBoosterPopUp"));
        _game.Host.Run(1);
        _game.Finger.Tap("Play");
        _game.Until(() => LevelManager.Instance is { levelState: LevelState.InLevel });
        // The level's first gate is explained.
        _game.Tap("Tap to continue");
        _game.Host.Run(1);
        return NelvoApplication.RootContainer.Resolve<ITimeBaseLevelTimerController>()!;
    }

    /// <summary>
    /// Both conditions are needed: the word shows the language, and the top screen shows that
    /// nothing covers the lobby. While the screens are rebuilt, null counts as not yet there.
    /// </summary>
    private void WaitForLobby(string play)
    {
        _game.Until(() => _game.Finger.Sees(play) && UIContainer.Instance?.screenManager?.Peek()?.GetName() == ScreenManager.LobbyScreen);
        _game.Host.Run(2);
    }
}
