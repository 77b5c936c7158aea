using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lives;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>The older quest of a day: it costs lives and always pays the same.</summary>
public sealed class QuestLevelManager : DailyLevelManager
{
    private const int MostTries = 100;

    [Template("QuestLevelManager")]
    public QuestLevelManager() => new SceneObject("LevelManager").With(this);

    protected override void SetLevelProperty(LevelEntranceDetails details)
    {
        if (currentDailyQuestModel.levelModel is { } level)
            details.levelProperty = new LevelProperty(level, isDailyQuiz: true, GameRandom.Shared.Range(0, MostTries));
    }

    protected override void OnLevelCancelled(LevelCancelParams cancelled) => LevelController.LevelCancel(cancelled);
    protected override GenericRewardsData GetRewards() => GenericRewardsData.FromGifts([new GiftData(GameSettingsData.GoldPerDailyPuzzle, 0, GiftType.Coin)]);
    protected override void PayForNextTry() => new LooseLifeCommand().Execute();
}
