using Nelvora.Game.Ads;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;

namespace Modules.MiniGameLiveOp.MiniGames.SaveThePiggy.Runtime.Signals
{
    /// <summary>The event wants its lesson to begin.</summary>
    public sealed class SaveThePiggyShowTutorialSignal : Signal;
}

namespace Quillfen.Nelvora.SaveThePiggy.Runtime
{
    // For reports: the button or popup, and its place.

    public sealed class SaveThePiggyButtonClickedSignal : Signal<string, string>;
    public sealed class SaveThePiggyPopupOpenedSignal : Signal<string, string>;
    public sealed class SaveThePiggyPopupClosedSignal : Signal<string, string>;

    /// <summary>The number of coins that the player wanted to spend.</summary>
    public sealed class SaveThePiggyOutOfCoinsSignal : Signal<int>;

    /// <param name="Amount">Coins.</param>
    /// <param name="CooldownLeft">The whole seconds that they have saved.</param>
    public sealed record SaveThePiggySpentPayload(int Amount, int CooldownLeft);
    public sealed class SaveThePiggySpentCoinsSignal : Signal<SaveThePiggySpentPayload>;

    /// <summary>The steps count from 1.</summary>
    public sealed class SaveThePiggyTutorialStepCompletedSignal : Signal<int>;
}

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.Signals
{
    // Keyed by the event.

    /// <summary>Carries the stage.</summary>
    public sealed class SaveThePiggyPlayStageClickedSignal : IdentitySignal<string, int>;
    public sealed class SaveThePiggyLockedStageClickedSignal : IdentitySignal<string, int>;

    /// <summary>Carries the reason.</summary>
    public sealed class SaveThePiggyStagesPopupOpenedSignal : IdentitySignal<string, string>;

    /// <param name="ShowInfoIndicator">Something new waits.</param>
    /// <param name="IsImmediate">Without a motion.</param>
    public sealed record SaveThePiggyUpdateIndicatorsPayload(bool ShowInfoIndicator, bool IsImmediate);
    public sealed class SaveThePiggyUpdateIndicatorsSignal : IdentitySignal<string, SaveThePiggyUpdateIndicatorsPayload>;

    // An attempt, in its order.

    public sealed class SaveThePiggyGameStartedSignal : Signal<SaveThePiggyStageState>;
    public sealed class SaveThePiggyDrawingPhaseStartedSignal : Signal;
    public sealed class SaveThePiggyDrawingStartedSignal : Signal;
    public sealed class SaveThePiggyDrawingCompleteSignal : Signal<LineData>;
    public sealed class SaveThePiggyAttackStartedSignal : Signal;

    /// <summary>A bee begins or stops going for its piggy.</summary>
    public sealed class SaveThePiggyAttackerNearPiggySignal : Signal<bool>;
    public sealed class SaveThePiggyPiggyCollisionSignal : Signal<LoseReason>;
    public sealed class SaveThePiggyTimerExpiredSignal : Signal;

    /// <summary>Carries the stars and the length of the line.</summary>
    public sealed class SaveThePiggyWinSignal : Signal<SaveThePiggyStageState, int, float>;
    public sealed class SaveThePiggyLoseSignal : Signal<LoseReason, SaveThePiggyStageState>;

    /// <summary>The player has left the stage.</summary>
    public sealed class SaveThePiggyCloseSignal : Signal;
    public sealed class SaveThePiggyGameUnloadSignal : Signal;
    public sealed class SaveThePiggyStageRestartedSignal : Signal;

    // The pause between two attempts.

    public sealed class SaveThePiggyCooldownStartSignal : Signal;
    public sealed class SaveThePiggyCooldownResetSignal : Signal;
    public sealed class SaveThePiggyCooldownEndedSignal : Signal;

    /// <summary>Whether the video has ended it.</summary>
    public sealed class SaveThePiggySkipCooldownUsingAdSignal : Signal<bool>;

    /// <summary>Why there was no video: the popup with its button says so.</summary>
    public sealed class SaveThePiggyNoVideoSignal : Signal<RewardedAdsError>;

    // The hint, for a video.

    public sealed class SaveThePiggyHintButtonClickedSignal : Signal;
    public sealed class SaveThePiggyHintAdStartedSignal : Signal;
    public sealed class SaveThePiggyHintAdEndedSignal : Signal;

    /// <summary>Whether it was earned.</summary>
    public sealed class SaveThePiggyShowHintSignal : Signal<bool>;
}
