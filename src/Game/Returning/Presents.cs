using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Returning;

/// <summary>Functions that all presents for coming back share.</summary>
internal static class Presents
{
    /// <summary>The player has them with what is noted beside, or neither; they fly to their places afterwards.</summary>
    public static void Grant(IEnumerable<GiftData> gifts, InventoryUpdateReason reason, Action? note = null) => BaseData.SaveOrUndo(() =>
    {
        note?.Invoke();
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(reason, isWithCachedDefaults: false);
        foreach (var gift in gifts)
            GiftManager.QueueGiftData(new GiftData(gift), payload);
    });

    public static void Show(this RewardsHolderView row, List<GiftData> gifts) =>
        row.SetRewards(new([.. RewardsUtil.CreateGenericRewardsListFromGiftsList(gifts)]), default);

    /// <summary>Opens a screen. Completes when the screen reports that it is done.</summary>
    public static Task Open(string screen, ScreenArguments arguments)
    {
        if (UIContainer.Instance?.screenManager is not { } screens)
            return Task.CompletedTask;
        var done = new TaskCompletionSource();
        arguments.onCompleteAction = () => done.TrySetResult();
        screens.OpenScreen(screen, arguments);
        return done.Task;
    }
}
