using Analytics.GameStats;
using Data.DataBaseNS;
using Modules.UI.Settings.Scripts;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Lobby.Notifications;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS;

/// <summary>The older page of daily levels. It takes the newer one's place where that is switched off.</summary>
public sealed class DailyQuestLobbyScreen : Screen
{
    private readonly DailyUnlocked dailyUnlocked = new();
    private readonly DailyQuestMonthModule dailyQuestMonthModule = new();
    private readonly CoinVisualizer coinsVisualizer = new(330);

    [Template(Nelvora.Game.Screens.Registry.UIConfig.OlderDailyPage)]
    public DailyQuestLobbyScreen() => Screen(
        Glass(),
        dailyQuestMonthModule,
        Group(1085, 150,
            Pressable(coinsVisualizer, "coins", coinsVisualizer.GetMoreCoin).Left(60),
            new SettingsScreenOpenButton(SettingsScreenOpenButton.Location.Lobby, 118).Right(0)).Top(40),
        dailyUnlocked)
        .With(this);

    [Sample("dailyQuest")]
    public static SceneObject Sample()
    {
        var page = new DailyQuestLobbyScreen();
        page.dailyUnlocked.SceneObject.Active = false;
        page.dailyQuestMonthModule.Initialize(isDayWon: false);
        return SampleOpening.InLobby(Screen(DaySky()).Add(page.SceneObject), place: 3);
    }

    public override string GetName() => DailyPuzzleLobbyScreen.ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        coinsVisualizer.Activate();
        dailyQuestMonthModule.Initialize(LevelManager.Instance is { levelState: LevelState.LevelWon, levelGameState: GameState.DAILYQUEST });
        dailyUnlocked.Open();
        dailyQuestMonthModule.SceneObject.Active = !dailyUnlocked.SceneObject.Active;
    }

    public override void OnPageSelected(string impressionSource)
    {
        GameStatsManager.OnDailyPuzzleScreenView(impressionSource);
        QuestData.SetNotificationOpenTimeToNow();
        LobbyNotificationManager.Instance.UpdateAll();
    }

    public override void OnPageDeselected()
    {
        SignalBus.Get<OnDailyPuzzleScreenDeselectedSignal>().Invoke();
        base.OnPageDeselected();
    }
}
