/*
 * Runs one level in an endless loop inside the full game's services. Build sets up the page, and
 * OnStart listens for the outcome and sets Begin going, which waits for the services, loads and
 * preloads the level and starts it. Win or Lose then hands over to End, which shows a ribbon,
 * takes the level down and calls OnStart for the next round. The load function is called anew in
 * each round.
 */
using Core.Signal;
using Levels;
using Levels.ConfigSource;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Core.StartUp;
using Nelvora.Engine;
using Nelvora.Game.Boosters;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.TriggerResolver.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Levels;

/// <summary>A level that can be played on its own.</summary>
public sealed record StagedLevel(int Number, HoleGameBoardLayoutData Board, int Seconds, bool IsBonus = false);

/// <summary>Lets a level designer play one level again and again, with everything that the game has. The player's progress doesn't change.</summary>
public sealed class LevelStage(Func<Task<StagedLevel>> load, Action? begun) : GameView
{
    private const string Prefix = "level_";
    private const float SecondsToRead = 2.5f;
    private const int SecondsOfWarning = 10;

    /// <summary>
    /// Set by Begin for the round under way, and read by Lose to choose the words.
    /// </summary>
    private bool _isBonus;

    /// <summary>Returns the page for a name like "level_12", which replaces the game.</summary>
    public static Func<SceneObject>? Find(string name) =>
        name.StartsWith(Prefix, StringComparison.Ordinal) && int.TryParse(name[Prefix.Length..], out var number)
            ? () => Build(name, () => Shipped(number)) : null;

    /// <summary>
    /// The stage is added last, after the UI container that its OnStart reaches through
    /// UIContainer.Instance.
    /// </summary>
    public static SceneObject Build(string name, Func<Task<StagedLevel>> load, Action? begun = null) => new SceneObject(name)
        .Add(new UIContainer().SceneObject)
        .Add(new MusicManager().SceneObject)
        .Add(new SoundManager().SceneObject)
        .Add(new SceneObject("stage").With(new LevelStage(load, begun)));

    protected override void OnStart()
    {
        UIContainer.Instance!.currencyVisualizerContainer.CurrencyPanelVisibility = CurrencyPanelVisibility.HiddenVisibility();
        Listen<HoleGameGoalsReachedSignal>(Win);
        Listen<HoleGameLostSignal>(Lose);
        Begin().Forget();
    }

    /// <summary>
    /// The time and the bonus mark come from the catalogue entry, the board from the level's own
    /// text. It needs the root container, which holds because Begin only calls it after its wait.
    /// </summary>
    private static async Task<StagedLevel> Shipped(int number)
    {
        // The player's own list only reaches a few levels ahead.
        var entry = LevelCatalogue.Levels.SelectMany(static level => level.UniqTileBoardModels)
            .FirstOrDefault(entry => entry.LevelId == $"Level_{number}")
            ?? throw new BadInputException($"there is no level {number}");
        var services = NelvoApplication.RootContainer;
        // The cache is passed by, so that each round reads the level's text again.
        var text = await services.Resolve<LevelDataService>().LoadLevel(number, useCache: false);
        var board = (HoleGameBoardLayoutData?)await services.Resolve<LevelService>().GetBoardLayoutData(number, text, services.Resolve<ILogger>());
        return new StagedLevel(number, board!, entry.Duration, entry.IsBonusLevel);
    }

    private async Task Begin()
    {
        // Before this, no service listens, and no clock runs.
        await Wait.Until(static () => NelvoApplication.RootContext is { Ticks.IsPaused: false }, Token);
        // Nothing loads between these two. They only take the listeners through both steps before
        // the level begins.
        SignalBus.Get<LoadingStartedSignal>().Invoke();
        SignalBus.Get<LoadingFinishedSignal>().Invoke();
        var (services, level) = (NelvoApplication.RootContainer, await load());
        // Has to be finished before StartLevel, so that the level begins with its assets at hand.
        await services.Resolve<IHoleGameAssetsPreloadService>().PreloadLevelsAsync(new() { [level.Number] = level.Board }, Token);
        services.Resolve<IHoleGameController>().StartLevel(level.Board.HoleGameLayout!, level.Seconds, SecondsOfWarning, level.Number, level.IsBonus);
        GiveBoosters(services.Resolve<IBoosterInventoryService>());
        SignalBus.Get<LoadingPanelDisableSignal>().Invoke();
        _isBonus = level.IsBonus;
        // Called in every round, not only the first, because each round passes through here.
        begun?.Invoke();
    }

    /// <summary>Makes all boosters free, so that the player's own stay as they are.</summary>
    private static void GiveBoosters(IBoosterInventoryService boosters)
    {
        foreach (var booster in boosters.BoosterHandlersByKind.Values)
        {
            booster.Unlock();
            booster.EnableToggleTriggeredTutorialFreeState(true);
        }
        // The buttons are told only after the loop, when each booster has its new state.
        SignalBus.Get<UpdateBoosterButtonUISignal>().Invoke();
    }

    /// <summary>
    /// The seconds are part of the signal but not used, since the ribbon has its own fixed time.
    /// </summary>
    private void Win(float secondsBeforeWinScreen)
    {
        SignalBus.Get<TriggerLevelWinSignal>().Invoke();
        End("Level won!").Forget();
    }

    /// <summary>When the time of a bonus level is up, the level isn't lost.</summary>
    private void Lose(HoleGameLoseReason reason) => End(
        reason == HoleGameLoseReason.BombExploded ? "Kaboom!"
        : _isBonus ? "Level won!"
        : "Out of time!").Forget();

    /// <summary>
    /// Unsubscribes first, so that a second outcome while the ribbon is up can't start another End
    /// beside this one. OnStart subscribes again, and it comes after the old level is
    /// deinitialized, so that two rounds never overlap.
    /// </summary>
    private async Task End(string words)
    {
        SignalBus.Get<HoleGameGoalsReachedSignal>().Unsubscribe(Win);
        SignalBus.Get<HoleGameLostSignal>().Unsubscribe(Lose);
        SceneObject sign = Ribbon(words, 700);
        UIContainer.Instance!.SystemParent.Add(sign);
        await Wait.Seconds(SecondsToRead);
        sign.Destroy();
        NelvoApplication.RootContainer.Resolve<IHoleGameController>().DeinitializeLevel();
        OnStart();
    }
}
