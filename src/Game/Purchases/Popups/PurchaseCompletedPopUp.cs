/*
 * Shows the thanks for a purchase, with a picture of the product and a plate of the gifts it
 * brought. The constructor builds the scene and the scenario once; Activate then fills in picture,
 * gifts and sizes from the arguments and starts the scenario. OnContinueButtonDown closes the
 * popup and runs the caller's callback. Signals mark the opening and the closing for the rest of
 * the game.
 */
using Data;
using Modules.InApp.Scripts;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.Store;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Quillfen.ScenarioEditor;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Purchases.Popups;

public sealed class PurchaseCompletedScreenArguments : ScreenArguments
{
    /// <summary>
    /// Takes precedence over the picture that CoinPictures would choose for the product.
    /// </summary>
    public Sprite? purchasedImageSprite { get; init; }

    /// <summary>The bought product, if it is known.</summary>
    public InAppModel? InAppModel { get; init; }

    /// <summary>The gifts that the player got for the purchase. Some products bring none, such as a game without advertisements.</summary>
    public List<GiftData> Gifts { get; init; } = [];
}

/// <summary>The player has what was paid for.</summary>
[ScreenPlace(IsSystemPopup = true)]
public sealed class PurchaseCompletedPopUp : PopUp
{
    public const string ScreenName = "PurchaseCompletedPopUp";

    private const int AboveAllPopups = short.MaxValue;
    /// <summary>
    /// GiftPitch is the room for one gift as a multiple of its picture's size, so a picture of 190
    /// takes 228 of the width.
    /// </summary>
    private const float GiftsWidth = 900, LargestGift = 190, GiftPitch = 1.2f, PlateMargin = 90;

    private readonly Image purchasedImage = Icon("coins3", 640);
    private readonly RewardsHolderView _gifts = new() { HasLargePictures = true };
    private readonly SceneObject _plate;
    private readonly ScenarioBase _thanksScenario;

    [Template(ScreenName)]
    public PurchaseCompletedPopUp()
    {
        SceneObject paper;
        var shine = Sparkles(900);
        Screen(
            Shelves(), Burst(2400).Bottom(CounterTop - 800), paper = Confetti(), Behind("panda", 700).Bottom(CounterTop - 160, -226), Till(),
            PopUpContainer = Moment(FeastTitle("Thank you!").Whole, close: null,
                purchasedImage.Bottom(CounterTop - 14, 190),
                Group(0, 0).Bottom(CounterTop + 40, 190).With(shine),
                Twinkles(900, 700).Bottom(CounterTop),
                _plate = Card(Cream, GiftsWidth, LargestGift + PlateMargin, _gifts.At(0, 16)).Top(466),
                FeastMessage("Your purchase is here.").Whole,
                Button("Continue", OnContinueButtonDown).Bottom(FeastButton)),
            Awning(hasBoard: false))
            .With(this);
        // The confetti is hidden first, since it may only appear once the picture has landed. The
        // landing runs alongside the pause of FallSeconds, so sound, sparkles and confetti come
        // together at its end.
        _thanksScenario =
        [
            Hide(paper), Meanwhile(Land(purchasedImage.SceneObject)), Pause(FallSeconds),
            Sound(SoundFxType.CoinArrived), Call(shine.Play), Show(paper),
        ];
    }

    /// <summary>
    /// No product is passed here, so CoinPictures falls back to the medium picture, "coins3".
    /// </summary>
    [Sample("purchase completed")]
    public static SceneObject Coins() => SampleOpening.Open(
        new PurchaseCompletedPopUp(), new PurchaseCompletedScreenArguments
        {
            Gifts = new InAppModel { coin = 5000, hint = 2, magnet = 2, life = 1 }.ConvertInAppModelToGiftDataList(),
        });

    public override string GetName() => ScreenName;

    /// <summary>
    /// Works without arguments, or with those of another type: the picture is then the usual coins
    /// and the plate is hidden.
    /// </summary>
    public override void Activate(ScreenArguments? screenArguments)
    {
        SignalBus.Get<IAPCompletedPopupOpenedSignal>().Invoke();
        base.Activate(screenArguments);
        var arguments = screenArguments as PurchaseCompletedScreenArguments;
        purchasedImage.Sprite = arguments?.purchasedImageSprite ?? Picture(CoinPictures.For(arguments?.InAppModel));
        var gifts = arguments?.Gifts ?? [];
        _plate.Active = gifts.Count > 0;
        // Shrinks the pictures until all gifts fit into the width: one gift would have room for
        // 750 and is held at 190, six get 900 / 7.2 = 125 each. An empty list counts as one gift,
        // which keeps the divisor above zero.
        _gifts.PictureSize = MathF.Min(LargestGift, GiftsWidth / (Math.Max(gifts.Count, 1) * GiftPitch));
        _gifts.SetRewards(new([.. RewardsUtil.CreateGenericRewardsListFromGiftsList(gifts)]), default);
        // The plate follows the row of gifts: six pictures of 125 make it 6 * 125 * 1.2 + 90 = 990
        // wide and 215 high. It needs the PictureSize set above.
        Placing.RectOf(_plate).SizeDelta = new(gifts.Count * _gifts.PictureSize * GiftPitch + PlateMargin, _gifts.PictureSize + PlateMargin);
        _thanksScenario.ExecuteSafe();
    }

    public void OnContinueButtonDown()
    {
        // Read before Close, so that the callback doesn't depend on what closing does to the
        // arguments. It runs after Close, when it can open another screen, and the closed signal
        // follows once it has returned.
        var onComplete = lastScreenArguments?.onCompleteAction;
        Close();
        onComplete?.Invoke();
        SignalBus.Get<IAPCompletedPopupClosedSignal>().Invoke();
    }

    protected override bool ApplyCustomSortOrder()
    {
        canvas.Layer = SortingLayers.PopupsContainer;
        canvas.Order = AboveAllPopups;
        return true;
    }
}
