/*
 * Offers to undo the bomb that ended a level, in the place where the play-on button would
 * otherwise be. UndoButtonController handles visibility and the press, and UndoButtonVisuals,
 * added to the same button, writes the label as free or with a price. Activate sets the label when
 * the button appears, and purchase signals set it again while the screen is open.
 */
using Modules.Booster.Scripts;
using Nelvora.Game.Analytics;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Fail;

/// <summary>Undoes the bomb that has ended the level. Only used if <c>are_you_sure_new_logic</c> is false.</summary>
public sealed class UndoButtonController : BaseFailScreenContentFlowButton
{
    private readonly UndoButtonVisuals _undoButtonVisuals;
    /// <summary>
    /// Optional; PlayOnScreenLifeSystem creates the button without it.
    /// </summary>
    private readonly Action? _answered;
    private IAreYouSureReviveService _reviveService = null!;

    /// <param name="answered">Called when the bomb was undone, or couldn't be.</param>
    public UndoButtonController(Action? answered = null) : base(ButtonType.UNDO)
    {
        _answered = answered;
        var words = ButtonLabel(Green, PlayOnButtonController.Width, PlayOnButtonController.Height);
        var button = Button(words, OnUndoButtonClicked, Green, PlayOnButtonController.Width, PlayOnButtonController.Height).SceneObject;
        button.With(this);
        button.Name = "Undo";
        // The visuals get the button's own label, so a later SetViews changes the text in place.
        _undoButtonVisuals = button.Add(new UndoButtonVisuals(words));
    }

    [Inject]
    public void Construct(IAreYouSureReviveService reviveService) => _reviveService = reviveService;

    public override void Activate()
    {
        // Without a running level the comparison is with null and the button stays hidden.
        SceneObject.Active = LevelManager.Instance?.BombWentOff == true;
        if (SceneObject.Active)
            _undoButtonVisuals.SetViews();
    }

    /// <summary>Boosters that were bought since then make it free.</summary>
    protected override void OnWake()
    {
        Listen<IAPCompletedPopupClosedSignal>(_undoButtonVisuals.SetViews);
        // The payload isn't needed, since SetViews asks BoosterManager for the current state.
        Listen<PromotionOfferPurchaseClickedSignal>((PromotionOfferPurchaseClickedPayload _) => _undoButtonVisuals.SetViews());
    }

    private void OnUndoButtonClicked()
    {
        InvokeOnButtonClick();
        // Gives no result back, so the callback after it runs whatever came of the undo and has to
        // check the level itself if that matters.
        _reviveService.PerformBombUndo();
        _answered?.Invoke();
    }
}

public sealed class UndoButtonVisuals(LocalizedText words) : BaseUndoButtonVisuals
{
    private BoosterManager _boosters = null!;

    [Inject]
    public void Construct(BoosterManager boosters) => _boosters = boosters;

    public override void SetViews()
    {
        // Asked anew on each call, because a purchase can turn a priced undo into a free one. The
        // price shown is that of the SizeIncrease booster.
        if (_boosters.CanUndoBeUsedForFree())
            words.SetLocalization("ads_bomb_exploded_button", "Undo");
        else
            words.SetLocalization(AreYouSureConst.UndoButtonKey, AreYouSureConst.UndoButtonDefault, _boosters.GetPrice(BoosterType.SizeIncrease));
    }
}
