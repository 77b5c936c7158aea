/*
 * Tells the player how a purchase ended that brought no goods yet. The constructor leaves title
 * and text empty, and Activate chooses one of two messages by the reason in the arguments. Both
 * buttons end in OnCloseButtonDown, which closes the popup and then runs the caller's callback, if
 * there is one.
 */
using Modules.InApp.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Purchases.Popups;

/// <summary>
/// Activate only distinguishes ExistingPurchasePending from the rest, so another reason needs no
/// text of its own unless the player is to read something different.
/// </summary>
public sealed class PurchaseFailedScreenArguments(PurchaseFailReason reason, Action? onCompleteAction) : ScreenArguments(onCompleteAction)
{
    public PurchaseFailReason Reason => reason;
}

/// <summary>Tells the player that a purchase has failed, or, if it is paid for, that it will still arrive.</summary>
[ScreenPlace(IsSystemPopup = true)]
public sealed class PurchaseFailedPopUp : PopUp
{
    public const string ScreenName = "PurchaseFailedPopUp";

    private const int AboveAllPopups = short.MaxValue;

    private readonly LocalizedText _title, _why;

    [Template(ScreenName)]
    public PurchaseFailedPopUp() => Screen(
        BackGroundImage = Shade(),
        PopUpContainer = Notice(_title = NoticeTitle(), OnCloseButtonDown, [Puzzled("cat", x: -110), Beside("bag")],
            _why = Label("", LargeInk, NoticeWords, lines: 3).Top(NoticeTop),
            Button("OK", OnConfirmButtonDown).Bottom(NoticeButton)).At(0, 0))
        .With(this);

    [Sample("purchase failed")]
    public static SceneObject Cancelled() =>
        SampleOpening.Open(new PurchaseFailedPopUp(), new PurchaseFailedScreenArguments(PurchaseFailReason.UserCancelled, onCompleteAction: null));

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // Missing arguments, or those of another type, give a null reason and so the message that
        // nothing was paid. A caller whose purchase is paid for but delivered later has to pass
        // ExistingPurchasePending.
        var (title, why) = (screenArguments as PurchaseFailedScreenArguments)?.Reason == PurchaseFailReason.ExistingPurchasePending
            ? ("Thank you!", "Your payment is on its way. You get your purchase at the next start.")
            : ("No purchase", "The purchase didn't go through. Nothing was paid.");
        _title.SetLocalization(title, title);
        _why.SetLocalization(why, why);
    }

    public void OnConfirmButtonDown() => OnCloseButtonDown();

    public void OnCloseButtonDown()
    {
        // The callback is fetched before Close and called after it, so it finds the popup closed
        // already.
        var onComplete = lastScreenArguments?.onCompleteAction;
        Close();
        onComplete?.Invoke();
    }

    protected override bool ApplyCustomSortOrder()
    {
        canvas.Layer = SortingLayers.PopupsContainer;
        canvas.Order = AboveAllPopups;
        return true;
    }
}
