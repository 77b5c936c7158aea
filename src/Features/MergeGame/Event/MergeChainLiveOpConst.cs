using Quillfen.Nelvora.MergeGameEngine.Runtime;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>Constants of these events, and the names of their screens and buttons in reports.</summary>
public static class MergeChainLiveOpConst
{
    public const string MergeGameType = "merge_game", Tag = MiniGameConst.MergeChainGameSubtype;

    /// <summary>The producer isn't on the board. Its position is where its button is: below the middle of the board.</summary>
    public static readonly BoardElementPosition MainProducerPosition = new(7, 3);

    /// <summary>A toggle with which the tutorial doesn't teach how to drag.</summary>
    public const string TutorialStep3SkipToggle = "merge_chain_tutorial_step3_skip_toggle";

    public static class PageName { public const string RewardsMap = "rewards_map"; }
    public static class Popups { public const string MainPopup = "main_popup", InfoPopup = "info_popup", GrandPrizePopup = "event_completed"; }
    public static class Reason { public const string InfoClicked = "info_clicked", IterationCompleted = "iteration_completed"; }
    public static class Source { public const string RewardMapButtonClicked = "reward_map_button_clicked"; }

    public static class Multiplier { public const int DefaultMultiplier = 1; }

    public static class Buttons
    {
        public const string Info = "info_clicked", Producer = "producer", Claim = "claim",
            X = "x_clicked", TapToContinue = "tap_to_continue", Multiplier = "Multiplier";
    }
}
