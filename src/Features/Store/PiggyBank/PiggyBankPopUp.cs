/*
 * Connects the popup to the piggy bank's data, the purchase and the reports. Activate counts an
 * unasked showing, fills the popup through Refresh and reports the view. The button starts the
 * purchase with the actions from GetPurchaseActions: success breaks the bank at once, and the
 * hammer swings only when the screen of the completed purchase is closed. Construct has to run
 * before any of this, since it supplies the services.
 */
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.InApp.Scripts;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Purchases;
using Nelvora.Game.Purchases.Popups;
using Nelvora.Game.Screens;
using Newtonsoft.Json;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Store.PiggyBank;

/// <summary>Shows the coins in the piggy bank, and the button to buy them.</summary>
public sealed partial class PiggyBankPopUp : PopUp, InAppPurchaseButton
{
    private IIapService _products = null!;
    private IStoreGrants _grants = null!;
    private NewStoreStatSender _reporter = null!;

    private static PiggyBankDataModelConfig Config => PiggyBankData.Config;
    /// <summary>
    /// None, which reports as an empty name, if the popup was opened without arguments of its own
    /// kind.
    /// </summary>
    private RequestFrom Source => (lastScreenArguments as PiggyBankPopUpArguments)?.RequestFrom ?? RequestFrom.None;

    [Inject]
    public void Construct(IIapService products, IStoreGrants grants, NewStoreStatSender reporter) =>
        (_products, _grants, _reporter) = (products, grants, reporter);

    public override string GetName() => PiggyBankPopUpArguments.ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        var forced = screenArguments is PiggyBankPopUpArguments { Forced: true };
        if (forced)
            new SetPiggyBankPopUpVisibilityConditionsCommand().Execute();
        Refresh();
        PiggyBankData.OnPiggyBankPopUpShown();
        _reporter.SendPiggyBankView(forced, PiggyBankData.IsPurchasable(), SourceName(Source));
    }

    /// <summary>
    /// Reads everything anew, so it shows the broken bank when the hammer scenario calls it.
    /// Without a known product the price stays empty.
    /// </summary>
    public void Refresh() =>
        Show(
            PiggyBankData.Coins, Config.piggyBankProgressPoints, PiggyBankData.GetPiggyBankStage(),
            _products.GetInAppModel(Config.piggyBankInAppModel.id)?.price ?? "");

    public void OnCloseButtonDown()
    {
        // Taken before the popup closes and called after it, so that whatever comes next, such as
        // the rest of the lobby's sequence, doesn't start behind an open popup.
        var onComplete = lastScreenArguments?.onCompleteAction;
        Close();
        onComplete?.Invoke();
    }

    /// <summary>If the bank can't be bought yet, the text above the button explains it.</summary>
    public void OnPurchaseButtonDown()
    {
        if (PiggyBankData.IsPurchasable())
            _products.BuyProduct(GetPurchaseActions(), Config.piggyBankInAppModel.id ?? "");
        else
            _nudgeScenario.ExecuteSafe();
    }

    /// <summary>
    /// Built anew for each purchase. The picture and the reported reward therefore come from the
    /// coins that are in the bank before it is broken.
    /// </summary>
    public PurchaseActions GetPurchaseActions() => new(
        Config.piggyBankInAppModel.id ?? "",
        Picture(CoinPictures.Of(PiggyBankData.IsPiggyBankFull() ? CoinSpriteType.XLarge : CoinSpriteType.Medium)),
        OnPurchaseSuccessAction, OnPurchaseFailAction, OnPurchaseCompletedScreenClosedAction, new()
        {
            ["impression_source"] = SourceName(Source),
            ["reward_items"] = JsonConvert.SerializeObject(RewardsUtil.GetCalculatedRewards([new(PiggyBankData.Coins, 0, GiftType.Coin)])),
        });

    /// <summary>
    /// Only the data changes here. The popup isn't refreshed, so the old amount stays visible until
    /// the hammer strikes.
    /// </summary>
    public void OnPurchaseSuccessAction() => _grants.BreakPiggyBank();
    public void OnPurchaseFailAction() { }

    /// <summary>The coins are the player's already; now the hammer may swing.</summary>
    public void OnPurchaseCompletedScreenClosedAction() => _breakScenario.ExecuteSafe();

    /// <summary>
    /// The view and the purchase are reported with the same names, so a change here affects both.
    /// </summary>
    private static string SourceName(RequestFrom source) => source switch
    {
        RequestFrom.SessionStart => "AppLoad",
        RequestFrom.ReturnToLobby => "LobbyReturn",
        RequestFrom.UserClick => "LobbyIconClick",
        _ => "",
    };
}
