using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Modules.CardsLiveOp.Runtime.Service
{
    /// <summary>
    /// Remembers which explanations of albums the player has seen: by the event's key or, for those that come with each season, by its id.
    /// </summary>
    public interface ICardsTutorialService
    {
        bool IsFtueShown(string eventKey);
        void SetFtueShown(string eventKey, bool value);
        bool IsFeatureUnlockPopupShown(string eventKey);
        void SetFeatureUnlockPopupShown(string eventKey, bool value);
        bool IsSeasonalPackGranted(string eventId);
        void SetSeasonalPackGranted(string eventId, bool value);
        bool IsEventStartPopupShown(string eventId);
        void SetEventStartPopupShown(string eventId, bool value);
    }
}

namespace Modules.CardsLiveOp.Runtime.Signals
{
    /// <param name="FeatureUnlockSequence">What is shown first: the tutorial follows it.</param>
    /// <param name="TutorialAssets">Sorted in the order of the ids.</param>
    public sealed record ShowAlbumFtuePayload(
        ActionSequence FeatureUnlockSequence, int Priority, List<string>? TutorialIds, List<IAsset>? TutorialAssets, string EventFtueStateKey);

    public sealed record CardsTutorialStepCompletePayload(int Step, string StepName);

    public sealed class ShowAlbumFtueSignal : Signal<ShowAlbumFtuePayload>;

    /// <summary>An album ends. Carries whether its season is over, so that there is nothing left to explain.</summary>
    public sealed class CardsCancelFtueSignal : Signal<bool>;
    public sealed class CardsTutorialStartedSignal : Signal;
    public sealed class CardsTutorialFinishedSignal : Signal;
    public sealed class CardsTutorialStepCompletedSignal : Signal<CardsTutorialStepCompletePayload>;

    /// <summary>A set is looked at. With where that was, and the set.</summary>
    public sealed class SetFocusedSignal : Signal<string, object>;
}
