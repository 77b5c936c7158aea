/*
 * Shows one reward of a pass with its claim button, lock and tick, and decides what a tap on it
 * does. The constructor builds all parts and the three animations once; Show then sets the state
 * and may be called again whenever it changes. Taps are judged by the flags from the last Show,
 * and before the first one the reward counts as locked. Claiming and buying are left to the two
 * callbacks: nothing here marks a reward as claimed, so the owner has to call Show afterwards.
 */
using Modules.Gift;
using Modules.NelvoPass.Scripts.Logic;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>The reward of one pass for one step. The player claims it here, or learns why that isn't possible yet.</summary>
public sealed class NelvoPassGiftGroup : Component
{
    /// <summary>
    /// Above the button of a narrow group, the prizes share 168: one gets 106, the upper limit, two
    /// get 84 each and three get 56.
    /// </summary>
    private const float PictureSize = 136, SizeAboveButton = 106, RoomAboveButton = 168;

    /// <summary>
    /// The second view holds the same prizes and is the one that flies off, so the first stays in
    /// place during the animation.
    /// </summary>
    private readonly RewardsHolderView _rewards, _leaving;
    private readonly SceneObject _claim, _lock, _tick;
    private readonly ScenarioBase _refuses, _opens, _collects;
    private readonly Action _onGiftClaim, _buy;
    private readonly Vector2 _besideButton, _besideTick;
    private readonly bool _isNarrow;
    private bool _isUnlocked, _isReached, _isClaimed;

    public NelvoPassGiftGroup(Look look, float height, float width, bool isNarrow, Action claim, Action buy)
    {
        _onGiftClaim = claim;
        _buy = buy;
        _isNarrow = isNarrow;
        (_besideButton, _besideTick) = isNarrow ? (new Vector2(0, 52), default) : (new Vector2(-110, 0), new Vector2(-50, 0));
        _rewards = new() { EnableTooltipButton = false, _hideInfoIcon = true };
        _leaving = new() { EnableTooltipButton = false, _hideInfoIcon = true };
        var lockInset = isNarrow ? 2 : 10;
        SceneObject leaving;
        Group(width, height, Card(look, width, height), _rewards.At(0, 0),
            _claim = isNarrow
                ? Button("Claim", OnClaimButtonDown, Green, 280, 98).SceneObject.Bottom(8)
                : Button("Claim", OnClaimButtonDown, Green, 224, 110).SceneObject.Right(20),
            _lock = Icon("lock", 64).Corner(Vector2.One, lockInset, lockInset).SceneObject,
            _tick = isNarrow ? Icon("check", 60).Corner(Vector2.One, -10, -10).SceneObject : Icon("check", 72).Right(24).SceneObject,
            leaving = _leaving.At(0, 0).Off()).With(this);
        Pressable(SceneObject, "reward", OnClick);
        _refuses = [Wiggle(_lock, 16)];
        // Show may have hidden the lock already, since the reward is unlocked by then, so the
        // animation brings it back first. The prefix is needed because a plain Show would mean
        // this class's own method.
        _opens = [Steps.Show(_lock), Pulse(_lock, 1.7f, 0.3f), Hide(_lock)];
        // Shifting back in 0 seconds and fading from 1 undo the end of an earlier run, which left
        // the copy moved by 150 and invisible.
        _collects =
        [
            Steps.Show(leaving), Meanwhile(Pop(_tick)), Shift(leaving, seconds: 0),
            Meanwhile(Fade(leaving, 0, 0.7f, from: 1)), Shift(leaving, y: 150, seconds: 0.7f), Hide(leaving),
        ];
    }

    public void Show(RewardInfo reward, int step, bool isUnlocked, bool isReached, bool isClaimed)
    {
        _isUnlocked = isUnlocked;
        _isReached = isReached;
        _isClaimed = isClaimed;
        _claim.Active = isUnlocked && isReached && !isClaimed;
        _lock.Active = !isUnlocked;
        _tick.Active = isClaimed;
        var rewards = NelvoPassController.RewardsOf(reward);
        // In a narrow group, the button is below the prizes. They have less height then, and their amounts stand beside them.
        foreach (var holder in (ReadOnlySpan<RewardsHolderView>)[_rewards, _leaving])
            (holder.PictureSize, holder.HasAmountsBeside) =
                _isNarrow && _claim.Active ? (MathF.Min(SizeAboveButton, RoomAboveButton / rewards.Rewards.Count), true) : (PictureSize, !_isNarrow);
        _rewards.SetRewards(rewards, new TooltipAnalyticData("nelvo_pass", NelvoPassController.EventId, step)
        {
            RewardChest = reward.isChest ? $"{reward.chestInfo.chestType}" : null,
        });
        _leaving.SetRewards(rewards, default);
        // Moves the prizes aside for whatever stands next to them. In a wide group that is 110 to
        // the left for the button and 50 for the tick; in a narrow one, only the button needs
        // room.
        var place = _claim.Active ? _besideButton : isClaimed ? _besideTick : default;
        _rewards.At(place.X, place.Y);
    }

    public void PlayUnlockAnimation() => _opens.ExecuteSafe();
    public void PlayCollectAnimation() => _collects.ExecuteSafe();

    /// <summary>
    /// Reports the press before the callback runs. A tap on the rest of the group claims as well,
    /// but through OnClick, which doesn't send this report.
    /// </summary>
    private void OnClaimButtonDown()
    {
        PassSeen.Pressed(NelvoPassMainPopUp.PageName, "claim");
        _onGiftClaim();
    }

    private void OnClick()
    {
        // Doesn't return, so a locked reward wiggles its lock and then still shows its contents or
        // leads to the offer.
        if (!_isUnlocked)
            _refuses.ExecuteSafe();
        // The order decides what a tap means: claim if possible, then explain a reward that holds
        // something, and only then offer the pass. A locked chest with contents therefore shows
        // its tooltip and doesn't call the buy action. The last case is left for unlocked rewards
        // that are claimed or not reached yet.
        if (_isUnlocked && _isReached && !_isClaimed)
            _onGiftClaim();
        else if (_rewards.SceneObject.GetAllInChildren<BaseGenericRewardView>().Find(static reward => reward.HoldsSomething) is { } chest)
            chest.ShowTooltip();
        else if (!_isUnlocked)
            _buy();
        else
            Bubble.Say(SceneObject, _isClaimed ? "NELVO_PASS_REWARD_TEXT1" : "NELVO_PASS_REWARD_TEXT2");
    }
}
