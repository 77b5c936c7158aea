/*
 * Leads one opening of a chest from Activate to the claim. Activate places the chest, makes a card
 * for each gift and sets two calls on the sequence: the title at 0.1 s and OpenChest at 0.2 s.
 * OpenChest waits for the chest and then brings in the button; Claim plays the leaving, closes the
 * screen and calls onCompleteAction. The chest, the cards and _isClaimed belong to one opening,
 * and each Activate sets them anew.
 */
using Data;
using Nelvora.Game.Rewards.Collectibles;
using Nelvora.Game.Rewards.Views;
using Nelvora.Game.Screens;
using Quillfen.ScenarioEditor;

namespace Modules.UI.Chest.Scripts;

/// <summary>When what happens, in seconds from the opening of the screen.</summary>
public sealed record GiftClaimScreenAnimationOptions
{
    public float letterEnterTime { get; init; } = 0.1f;
    public float chestEnterTime { get; init; } = 0.2f;
}

/// <summary>A chest bursts open and shows what is in it. A tap takes a hurried player to the end.</summary>
public sealed partial class ChestClaimScreen : Screen
{
    public const string ScreenName = "ChestClaimScreen";

    private readonly GiftClaimScreenAnimationOptions giftClaimScreenAnimationOptions = new();
    private readonly List<ClaimableObjectController> claimableObjectControllers = [];
    private ChestClaimScreenArguments? chestClaimScreenArguments;
    private bool _isClaimed;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // The screen can't do without its own arguments: another kind throws at this cast, null at
        // the next use.
        var arguments = chestClaimScreenArguments = (ChestClaimScreenArguments)screenArguments!;
        _isClaimed = false;
        if (arguments.shouldCollectableAnimPlay)
            arguments.giftDatas.ForEach(static gift => CollectibleAnimationManager.Instance?.AddToWillSpawnCollectibles(CollectibleParams.Of(gift)));
        // Must come before the cards, because CardFor asks the chest for their size.
        PlaceChest(arguments.chestType);
        claimableObjectControllers.Clear();
        claimableObjectControllers.AddRange(arguments.giftDatas.Select(CardFor));
        UpdateAllSortOrderElements();
        _prepareScenario.ExecuteSafe();
        sequence!.InsertCall(giftClaimScreenAnimationOptions.letterEnterTime, _titleScenario.ExecuteSafe)
            .InsertCall(giftClaimScreenAnimationOptions.chestEnterTime, () => OpenChest().Forget());
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        Clear();
    }

    public override void DeactivateNow(CloseScreenArguments closeScreenArguments)
    {
        base.DeactivateNow(closeScreenArguments);
        Clear();
    }

    private ClaimableObjectController CardFor(GiftData gift)
    {
        var card = ClaimableObjectPrefabContainer.GetClaimableObjectPrefab(gift.giftType);
        // The chest decides how large a prize is among so many. If it says 150, a card with a
        // Width of 200 is scaled to 0.75.
        card.Transform.LocalScale = new(chestController!.PrizeSize(chestClaimScreenArguments!.giftDatas.Count) / ClaimableObjectController.Width);
        card.Initialize(gift, default, default);
        card.Activate();
        card.HideAmount();
        return card;
    }

    private async Task OpenChest()
    {
        if (chestController is not { } chest)
            return;
        chestParentTransform.Active = true;
        await chest.Open(claimableObjectControllers.Select(static card => card.SceneObject));
        // Much can happen during the wait. If the chest has been cleared or replaced, or the claim
        // has begun, the button must not come in any more.
        if (chest == chestController && !_isClaimed)
            _claimScenario.ExecuteSafe();
    }

    private void Hurry() => chestController?.Hurry();

    /// <summary>The caller that opened the screen goes on when the chest has gone.</summary>
    private void Claim() => ClaimOnce().Forget();

    private async Task ClaimOnce()
    {
        if (_isClaimed)
            return;
        // Set before the first await, so that a second press during the leaving returns at once.
        _isClaimed = true;
        try
        {
            await _leaveScenario.ExecuteCommandsSafe();
        }
        finally
        {
            // Stands in finally, so that the screen closes and the caller goes on even if the
            // leaving throws.
            Close();
            chestClaimScreenArguments?.onCompleteAction?.Invoke();
        }
    }

    /// <summary>
    /// Runs at both ways of closing and before each new chest, so it has to work without one too.
    /// Setting chestController to null also tells a waiting OpenChest that its chest has gone.
    /// </summary>
    private void Clear()
    {
        chestController?.SceneObject.Destroy();
        chestController = null;
        claimableObjectControllers.Clear();
    }
}
