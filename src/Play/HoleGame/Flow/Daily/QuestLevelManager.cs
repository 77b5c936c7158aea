/*
 * Plays the older daily quest on the flow inherited from DailyLevelManager, supplying only what
 * differs: where the board comes from, what a win pays and what another try costs. The board comes
 * from the quest service and the coins from the price service, and WinFlow.BeginOlder does the
 * paying.
 */
using System.Globalization;
using Core.Event;
using Nelvora.Engine.Views;
using Nelvora.Game.Calendar;
using Nelvora.Game.Economy;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lives;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>The older quest of a day: it costs lives and always pays the same. Only used if <c>new_daily_puzzle</c> is false.</summary>
public sealed class QuestLevelManager : DailyLevelManager
{
    private IPriceService _prices = null!;
    private DailyQuestService _quests = null!;

    [Template("QuestLevelManager")]
    public QuestLevelManager() => new SceneObject("LevelManager").With(this);

    /// <summary>
    /// Invariant culture keeps the month's name in English whatever the device's language, as in
    /// "March 05".
    /// </summary>
    public override string DailyQuestDate => currentDailyQuestModel.GetDateTime().ToString("MMMM dd", CultureInfo.InvariantCulture);
    public override string? DailyQuestBoards => LevelController.CurrentLevelProperty?.GetLevelId();

    [Inject]
    public void Inject(IPriceService prices, DailyQuestService quests) => (_prices, _quests) = (prices, quests);

    /// <summary>
    /// If the service knows no level for the day, the property that came with the details is kept.
    /// </summary>
    protected override void SetLevelProperty(LevelEntranceDetails details) =>
        details.levelProperty = _quests.GetLevelProperty(currentDailyQuestModel) ?? details.levelProperty;

    protected override void OnLevelCancelled(LevelCancelParams cancelled) => LevelController.LevelCancel(cancelled);
    protected override void OnLevelWin(LevelWinParams won) =>
        WinFlow.BeginOlder(currentDailyQuestModel, _prices.GetDailyQuestWinCoinAmount(), SecondsToEnjoy);
    protected override void PayForNextTry() => new LooseLifeCommand().Execute();
}
