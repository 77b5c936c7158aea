using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Autoplay;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.Levels;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp;

namespace Nelvora.Game.Gallery;

/// <summary>The whole game, which begins with the level of a day: as long as no calendar leads there. A hand wins it, or lets the time run out.</summary>
internal sealed class DailyStage(DateTime day, bool isLost) : Component
{
    private const int LevelsBehind = 12;
    private const float SecondsLeft = 3;

    /// <summary>"daily" is today's, "daily_7" that of the seventh; with "_lost" nobody plays it.</summary>
    public static Func<SceneObject>? Find(string name)
    {
        if (name.Split('_') is not ["daily", .. var more])
            return null;
        var today = global::Core.TimeProvider.Current.Now.Date;
        var day = more.Length > 0 && int.TryParse(more[0], out var number) ? new DateTime(today.Year, today.Month, number) : today;
        return () => GameScenes.BuildWhole().Add(new SceneObject(name).With(new DailyStage(day, more.Contains("lost"))));
    }

    /// <summary>Who is new would begin with the first level.</summary>
    protected override void OnWake() => PlayerData.Progress = LevelsBehind;

    protected override void OnStart() => Begin().Forget();

    private async Task Begin()
    {
        var services = NelvoApplication.RootContainer;
        await Wait.Until(static () => UIContainer.Instance?.screenManager?.IsScreenActive(ScreenManager.LobbyScreen) == true);
        SignalBus.Get<OnDailyDateTimeChangedSignal>().Invoke(day);
        await services.Create<AttemptBoardsCheck>(new AttemptBoardsPlan(GameState.DAILYQUEST, nameof(DailyStage)) { FutureAttempts = 1, MostSeconds = 5, LoadingCause = "levels_ota" }).Run();
        GameStateManager.Instance!.StartGame(GameState.DAILYQUEST);
        await Wait.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel } && LevelHand.SeesTheBoard());
        if (isLost)
        {
            SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
            services.Resolve<ITimeBaseLevelDataController>().SetRemainingTime(SecondsLeft);
        }
        else
            await LevelHand.For(GameHost.Current)!.Play();
    }
}
