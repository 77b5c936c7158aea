/*
 * Moves the level chest's bar forward by one win and, once it is full, runs the chest popup and
 * then has its coins counted on. Initialize stores the data and sets the starting picture, and
 * ShowProgressAsync later animates from there, so the two must run in this order. The owner
 * supplies the hideChest and showChest scenarios, which play before and after the popup.
 */
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>Shows how far a win has filled the level chest, and opens the chest when it is full. Its contents were paid before.</summary>
/// <param name="chest">Shows its contents when it is tapped.</param>
/// <param name="addCoins">Counts on by what was in it.</param>
/// <param name="popup">Opens it.</param>
public sealed class WinScreenLevelChestController(
    ProgressBarComponent levelChestProgress, RewardsHolderView chest, Func<int, Task> addCoins, string popup = "LevelChestPopup")
    : Component
{
    private IPopupService _popupService = null!;
    /// <summary>
    /// Until Initialize runs this holds 0 of 0, which ShowProgressAsync would take for a full
    /// chest.
    /// </summary>
    private WinScreenLevelChestData _levelChestData = new((0, 0));

    public ScenarioBase? showChest, hideChest;

    [Inject]
    public void Construct(IPopupService popupService) => _popupService = popupService;

    public void Initialize(WinScreenLevelChestData levelChestData)
    {
        _levelChestData = levelChestData;
        // Starts one win short, so that ShowProgressAsync has a step to show: with 4 of 10 the bar
        // stands at 3 now and moves to 4 later.
        levelChestProgress.SetProgress(levelChestData.CurrentProgress.Won - 1, 0, levelChestData.CurrentProgress.Needed);
        chest.EnableTooltipButton = levelChestData.Gifts is { Count: > 0 };
        chest.SetRewards(new([new GenericRewardChestData("chest", name: null, GetLevelChestRewardsData().Rewards)]), default);
    }

    public async Task ShowProgressAsync()
    {
        var (won, needed) = _levelChestData.CurrentProgress;
        await levelChestProgress.ShowProgressAsync(won - 1, won, 0, needed);
        // With 4 of 10 it ends here; with 10 of 10 the popup follows.
        if (won < needed)
            return;
        await ShowLevelChestPopup();
        // Gifts other than coins are left out: 60 coins and 2 boosters give 60. Unknown contents
        // give 0, and then nothing is counted.
        var inChest = _levelChestData.Gifts?.Where(static gift => gift.giftType == GiftType.Coin).Sum(static gift => gift.amount) ?? 0;
        if (inChest != 0)
            await addCoins(inChest);
    }

    private async Task ShowLevelChestPopup()
    {
        await hideChest.ExecuteCommandsSafe();
        // Without an opened popup there is no closing to wait for, and the caller goes on to the
        // coins.
        if (await _popupService.ShowAsync(new AddressableAsset(popup), GetLevelChestRewardsData()) is not { } opened)
            return;
        await Wait.Until(() => opened.IsClosed);
        await showChest.ExecuteCommandsSafe();
    }

    private GenericRewardsData GetLevelChestRewardsData() => GenericRewardsData.FromGifts(_levelChestData.Gifts ?? []);
}
