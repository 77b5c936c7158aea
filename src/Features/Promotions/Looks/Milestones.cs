/*
 * Builds the milestone bar of a promotion and connects it to the views that run it. Bar creates
 * the picture of the bar, a fill that can be animated, and the holders for the prizes, and gives
 * back both the scene object and its view. Milestone and Points are passed on as templates: one
 * makes a prize with its waiting, claimed and claiming looks, the other the points that fly to the
 * star. The running views decide when those scenarios play.
 */
using Nelvora.Game.Milestones;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.ProgressBars.Accessors;
using Quillfen.Nelvora.Common.Common.UI;
using Quillfen.Nelvora.Rewards.Runtime;
using UI;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Promotions.Looks;

/// <summary>A long bar for points, with the prizes along it.</summary>
internal static class Milestones
{
    private const float Length = 740, Height = 64;

    /// <summary>
    /// The view is added to the inner progress bar, not to the returned group, so callers get it
    /// through the out parameter.
    /// </summary>
    public static SceneObject Bar(out MilestoneProgressBarView view)
    {
        SceneObject look, place, last, collected, star;
        var bar = Group(Length, Height,
            look = ProgressBar(Length, Height).SceneObject, star = Icon("star", 110).SceneObject.Left(-60),
            place = Group(Length, 0), last = Group(0, 0).Right(0), collected = Group(0, 0));
        // The tweener reaches the fill through an accessor that finds the property by its name.
        // Renaming fillAmount on the image would compile and still break the bar. Inactive
        // children are searched too, as the fill may be switched off when the bar is built.
        var filling = new GenericFloatProgressBar();
        filling.progressTweener._genericFloatAccessor =
            look.Add(new GenericFloatAccessor
            {
                component = look.GetInChildren<CommonSlicedFilledImage>(includeInactive: true),
                propertyName = "fillAmount",
            });
        look.Add(filling);
        view = look.Add(new MilestoneProgressBarView
        {
            animatingToTargetItemViewTemplate = Points().Get<AnimatingToTargetItemView>(),
            _accumulationItemHolder = star.Transform,
            _accumulationScenarioOnReached = [Pulse(star)],
        });
        // Both templates are the method itself, not a finished view, so each prize can be built
        // anew. The last one uses the same look, but its holder is at the right end of the bar.
        view._progressMilestoneBarHolders.Add(look.Add(new MilestoneBarView
        {
            floatProgressBar = filling,
            milestoneViewParent = (RectTransform)place.Transform,
            lastMilestoneHolder = last,
            milestoneViewTemplate = Milestone,
            lastMilestoneViewTemplate = Milestone,
            collectablesView = collected.Add(new CollectablesView()),
        }));
        return bar;
    }

    /// <summary>
    /// The root has no size, so the parts are placed around its centre: the card nearly on it, the
    /// points needed 94 below, and the badge and check mark sharing the upper right corner.
    /// </summary>
    private static MilestoneView Milestone()
    {
        SceneObject rewards, check, card, waiting;
        var target = Hugging(Label("", Ink, 0), 120);
        var view = new MilestoneView { rewardsHolder = new RewardsHolderView { PictureSize = 88 }, targetText = target.SceneObject.Get<Text>() };
        Group(0, 0,
            card = Card(Gold, 146, 146).At(0, 6),
            rewards = Group(0, 0).At(0, 8),
            Row(4, Icon("star", 48), target).At(0, -94),
            waiting = Badge("!", 60).Whole.At(60, 68).Off(), check = Icon("check", 66).SceneObject.At(60, 68).Off())
            .With(view);
        // The card can't be pressed until its target is reached. Pressable also puts the Button on
        // the card that the scenarios below look up.
        Pressable(card, "milestone", view.ClaimMilestoneRewards).Interactable = false;
        view.rewardsCollectionAnchor = rewards.Transform;
        rewards.Add(view.rewardsHolder);
        // Both names share one array, so a change made through one shows in the other.
        view.reachTargetScenario = view.reachedTargetScenario = [Call(() => card.Get<Button>()!.Interactable = true), Show(waiting), Pulse(card)];
        // This is for prizes that were claimed before: the same end state as below, without the
        // check mark popping in.
        view.claimedScenario = view.claimedChestScenario = [Call(() => card.Get<Button>()!.Interactable = false), Hide(waiting), Show(check)];
        // Pressing is switched off first, so that a second tap during the animation doesn't claim
        // again.
        view.claimScenario = view.claimChestScenario = view.autoClaimScenario = view.autoClaimChestScenario =
            [Call(() => card.Get<Button>()!.Interactable = false), Hide(waiting), Show(check), Pop(check)];
        return view;
    }

    private static SceneObject Points()
    {
        var amount = Label("", Number, 120);
        var points = Group(120, 120, Icon("star", 120), amount.At(0, -10))
            .With(new AnimatingToTargetItemView { _displayText = amount.SceneObject.Get<Text>(), _displayTextPrefix = "+" });
        points.Name = "PromotionPoints";
        // The recipe is this method, so a copy made from it is built from scratch with its own
        // label.
        points.Recipe = Points;
        return points;
    }
}
