/*
 * Shows the compensation popup and signals when it opens and closes. Initialize lets the base
 * class read the payload and show the rewards, raises the opened signal, and then sets the texts
 * again in its own way. The payload is kept until the first Close, which sends it with the collect
 * signal; MassCompAnalyticsService listens to both.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.MassComp.Runtime;

public sealed class MassCompPopupOpenedSignal : Signal<GenericRewardsPayloadData, AccumulatedRewardsPopupViewData>;
public sealed class MassCompCollectButtonClickedSignal : Signal<GenericRewardsPayloadData, AccumulatedRewardsPopupViewData>;

/// <summary>A present for all players after something went wrong. The backend sends the reason, even as a text that the game doesn't have.</summary>
public sealed class MassCompPopupView : AccumulatedRewardsPopupView
{
    /// <summary>
    /// Set between Initialize and the first Close; null means there is nothing to report on
    /// closing.
    /// </summary>
    private GenericRewardsPayloadData? _rewardsPayloadData;

    [Template("Popups/MassCompPopUp")]
    public MassCompPopupView()
        : base(
            "Sorry!",
            "Something went wrong. Please take this as a thank you for your patience.",
            Pieces.Surprise(GiftPattern.Hearts, Pieces.Pink, Pieces.Orange, "koala", "cat"))
    { }

    [Sample("massComp")]
    public static GenericRewardsPayloadData Present()
    {
        var present = Sample();
        present.RewardData =
            new() { MetaData = new() { ["title"] = "A present for you!", ["description"] = "Thank you for playing.", ["button"] = "Collect" } };
        return present;
    }

    public override void Initialize(GenericRewardsPayloadData data)
    {
        base.Initialize(data);
        _rewardsPayloadData = data;
        // Must follow base.Initialize, which fills the text keys that the signal carries.
        SignalBus.Get<MassCompPopupOpenedSignal>().Invoke(data, _accumulatedRewardsPopupViewData);
        Say(titleText, _accumulatedRewardsPopupViewData.TitleId ?? "");
        Say(descriptionText, _accumulatedRewardsPopupViewData.DescriptionId ?? "");
        Say(buttonText, _accumulatedRewardsPopupViewData.ButtonTextId ?? "");
    }

    public override void Close()
    {
        if (_rewardsPayloadData is { } data)
            SignalBus.Get<MassCompCollectButtonClickedSignal>().Invoke(data, _accumulatedRewardsPopupViewData);
        // A second tap collects nothing more.
        _rewardsPayloadData = null;
        base.Close();
    }

    /// <summary>
    /// The key doubles as the fallback, so a plain text from the backend, such as "A present for
    /// you!", appears as it is if there is no translation.
    /// </summary>
    private static void Say(LocalizedText text, string key) => text.SetLocalization(key, key);
}
