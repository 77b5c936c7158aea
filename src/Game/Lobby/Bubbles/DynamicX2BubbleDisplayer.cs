/*
 * Extends the text bubble with a container of rewards below the words, refreshed at each opening.
 */
using Modules.RewardMultiplier.UI;

namespace Nelvora.Game.Lobby.Bubbles;

/// <summary>Says what "x2" means, and shows what it doubles now.</summary>
public sealed class DynamicX2BubbleDisplayer : TextBubbleDisplayer
{
    private const int ACTIVE_EVENT_COUNT_LIMIT = 1, LongLine = 38;

    private readonly DynamicX2RewardContainer dynamicX2RewardContainer;

    public DynamicX2BubbleDisplayer() : this(new DynamicX2RewardContainer()) { }

    /// <summary>
    /// Takes the container as a parameter because the base constructor needs the same object that
    /// the field keeps.
    /// </summary>
    private DynamicX2BubbleDisplayer(DynamicX2RewardContainer rewards) : base(NewWords(), shouldChangeTextMaterial: true, rewards) =>
        dynamicX2RewardContainer = rewards;

    /// <summary>
    /// ShowRewards runs first, so the rewards are in place before the bubble is measured. One
    /// reward gives lines of 27 characters, two give 38.
    /// </summary>
    public override void Display(BubbleDisplayerInfo info) =>
        Display(info, dynamicX2RewardContainer.ShowRewards() <= ACTIVE_EVENT_COUNT_LIMIT ? MaxCharCount : LongLine);
}
