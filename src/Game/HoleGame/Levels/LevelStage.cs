/*
 * Plays a single level in an endless loop, with the real UI, music and sound around it. `Build`
 * makes the scene, and its `LevelStage` component then runs the rounds. `OnStart` subscribes to
 * the win and lose signals and sets off `Begin`, which loads the board, starts the level and
 * unlocks the boosters. Either signal leads to `End`, which shows a sign for a moment, takes the
 * level down and calls `OnStart` for the next round. The subscriptions must stay balanced:
 * `OnStart` adds both, and `End` and `OnDestroy` remove them.
 */
using Levels;
using Levels.ConfigSource;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Boosters;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.TriggerResolver.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Levels;

/// <summary>One level for its designer, played with everything that the game has, again and again. The player's progress stays as it is.</summary>
public sealed class LevelStage(int number) : Component
{
    /// <summary>
    /// Shared by `NumberOf` and `Build`, so the name of a built scene can be read back into its
    /// number.
    /// </summary>
    private const string Prefix = "level_";
    private const float SecondsToRead = 2.5f;
    private const int SecondsOfWarning = 10;

    /// <summary>The number in a name like "level_12".</summary>
    public static int? NumberOf(string name) =>
        name.StartsWith(Prefix, StringComparison.Ordinal) && int.TryParse(name[Prefix.Length..], out var number) ? number : null;

    /// <summary>Takes the place of the game itself.</summary>
    public static SceneObject Build(int number) => new SceneObject(Prefix + number)
        .Add(new UIContainer().SceneObject)
        .Add(new MusicManager().SceneObject)
        .Add(new SoundManager().SceneObject)
        .Add(new SceneObject("stage").With(new LevelStage(number)));

    /// <summary>
    /// Runs at the start of each round, since `End` calls it again, so whatever is added here must
    /// bear being repeated.
    /// </summary>
    protected override void OnStart()
    {
        UIContainer.Instance!.currencyVisualizerContainer.CurrencyPanelVisibility = CurrencyPanelVisibility.HiddenVisibility();
        SignalBus.Get<LoadingStartedSignal>().Invoke();
        SignalBus.Get<LoadingFinishedSignal>().Invoke();
        // Both handlers are in place before `Begin` starts the level, so no result can come too
        // early to be heard.
        SignalBus.Get<HoleGameGoalsReachedSignal>().Subscribe(Win);
        SignalBus.Get<HoleGameLostSignal>().Subscribe(Lose);
        Begin().Forget();
    }

    protected override void OnDestroy()
    {
        SignalBus.Get<HoleGameGoalsReachedSignal>().Unsubscribe(Win);
        SignalBus.Get<HoleGameLostSignal>().Unsubscribe(Lose);
    }

    private async Task Begin()
    {
        var services = NelvoApplication.RootContainer;
        // Without the cache, each round asks for the level's text anew.
        var text = await services.Resolve<LevelDataService>().LoadLevel(number, useCache: false);
        var board = (HoleGameBoardLayoutData?)await services.Resolve<LevelService>().GetBoardLayoutData(number, text, services.Resolve<ILogger>());
        await services.Resolve<IHoleGameAssetsPreloadService>().PreloadLevelsAsync(new() { [number] = board }, Token);
        // The player's own list only reaches a few levels ahead.
        var entry = LevelCatalogue.Levels.SelectMany(static level => level.UniqTileBoardModels).First(entry => entry.LevelId == $"Level_{number}");
        // Needs both a board and a catalogue entry: `First` throws if no entry has the id, for
        // example "Level_12" for 12, and a null board fails here.
        services.Resolve<IHoleGameController>().StartLevel(board!.HoleGameLayout!, entry.Duration, SecondsOfWarning, number, entry.IsBonusLevel);
        foreach (var booster in services.Resolve<IBoosterInventoryService>().BoosterHandlersByKind.Values)
        {
            booster.Unlock();
            booster.EnableToggleTriggeredTutorialFreeState(true);
        }
        // Comes after the loop, so the buttons are told to update once the boosters are unlocked.
        SignalBus.Get<UpdateBoosterButtonUISignal>().Invoke();
    }

    private void Win(float secondsBeforeWinScreen) => End("Level won!").Forget();
    private void Lose(HoleGameLoseReason reason) => End(reason == HoleGameLoseReason.BombExploded ? "Kaboom!" : "Out of time!").Forget();

    private async Task End(string words)
    {
        // Both go before the wait, so a second result during those 2.5 seconds can't start another
        // `End` beside this one.
        SignalBus.Get<HoleGameGoalsReachedSignal>().Unsubscribe(Win);
        SignalBus.Get<HoleGameLostSignal>().Unsubscribe(Lose);
        var sign = UIContainer.Instance!.SystemParent.Add(Ribbon(words, 700));
        await Wait.Seconds(SecondsToRead);
        sign.Destroy();
        // The old level has to be down before `OnStart` leads to `StartLevel` again on the same
        // controller.
        NelvoApplication.RootContainer.Resolve<IHoleGameController>().DeinitializeLevel();
        OnStart();
    }
}
