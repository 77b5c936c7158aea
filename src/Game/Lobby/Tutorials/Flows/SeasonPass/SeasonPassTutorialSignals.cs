using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.NelvoPassV2.Data;

namespace Quillfen.Nelvora.NelvoPassV2.Data
{
    /// <param name="Source">How the player came to the pass.</param>
    public sealed record NelvoPassFtueData(string EventId, string EventType, string EventSubType, string Source, IAsset? FtueAsset);
}

namespace Quillfen.Nelvora.NelvoPassV2.Runtime
{
    public sealed record StepFtuePayload(string EventId, string EventType, string EventSubType, string StepName, int StepIndex);

    /// <summary>The moments that are reported.</summary>
    public enum NelvoPassAnalyticsType
    {
        Activated, StartPopupOpened, StartPopupClosed, StartPopupClicked, BadgeAppeared,
        BadgeClicked, InfoPopupOpened, InfoPopupClicked, InfoPopupClosed,
        TooltipOpened, InfoPopupAppeared, MainPopupOpened, MainPopupClosed, MainPopupClicked, OfferPopupOpened, OfferPopupClicked, OfferPopupClosed,
        PerksPopupOpened, PerksPopupClicked, PerksPopupClosed, EndPopupClosed, EndPopupClicked, EndPopupOpened, VaultPopupOpened, VaultPopupClosed,
        VaultPopupClicked, EndEventRewardsPopupOpened, EndEventRewardsPopupClosed,
        EndEventRewardsPopupClicked, FTUEPopupOpened, FTUEPopupClosed, FTUEPopupClicked,
    }

    public sealed record NelvoPassAnalyticsTypeData(string EventId, NelvoPassAnalyticsType Type, string Source, string PageName, string ClickSource);

    public sealed class NelvoPassAnalyticsSignal : Signal<NelvoPassAnalyticsTypeData>;

    /// <summary>The pass has played itself in, and wants to be explained.</summary>
    public sealed class ShowNelvoPassFtueSignal : Signal<NelvoPassFtueData>;

    /// <summary>The pass was closed before it could be explained. With the event's sub-type.</summary>
    public sealed class NelvoPassFtueInstaCompleteSignal : Signal<string>;

    /// <summary>The game itself has no listener for it.</summary>
    public sealed class NelvoPassStepFtueStartedSignal : Signal<StepFtuePayload>;
    public sealed class NelvoPassFtueStepSignal : Signal<StepFtuePayload>;
    public sealed class NelvoPassFtueStepImpressionSignal : Signal<StepFtuePayload>;

    /// <summary>Carries whether the road of the pass can be dragged.</summary>
    public sealed class SetIsDragEnableSignal : Signal<bool>;
}
