using Nelvora.Engine.Motion;
using Quillfen.Nelvora.GenericProgress.Runtime;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>Looks for the duck. Where it flies up, it first rises on the screen, and is then followed: it never sinks.</summary>
/// <param name="clouds">The way.</param>
/// <param name="sight">The view with the duck that it follows.</param>
/// <param name="touch">Switched off as long as the duck flies.</param>
internal sealed class TripCamera(MissionList clouds, TripSight sight, CanvasGroup touch) : GenericProgressScrollComponentBase, IEachFrame
{
    /// <summary>The camera rises only this far, so that the player sees the win lift the duck.</summary>
    private const float Lead = 300;

    /// <summary>
    /// If the player has scrolled far away from the duck, it must not appear beside the treasure. So it fades between these two depths.
    /// </summary>
    private const float FirstSeen = TripSight.HighestPrize, WhollySeen = FirstSeen + 150;

    private int _index;
    private float _hover;
    private bool _follows;

    /// <summary>The highest position at which the view was still beside the duck. From higher up, the duck would appear lower.</summary>
    public float Highest { get; private set; } = float.PositiveInfinity;

    private float Duck => Placing.RectOf(sight.Duck).AnchoredPosition.Y;

    public override void Initialize(int itemsCount, int currentIndex, int startIndex, Action<IGenericProgressScrollItem, int> onInitializeItemData)
    {
        _index = startIndex;
        _follows = false;
        Highest = float.PositiveInfinity;
    }

    public override Task JumpTo(int index, float seconds, Ease ease)
    {
        var isUp = index > _index;
        _index = index;
        if (!isUp)
            return clouds.JumpTo(index, seconds, ease);
        _hover = Duck - clouds.Position;
        _follows = true;
        return Task.CompletedTask;
    }

    public void EachFrame()
    {
        // The player can't drag the way from under the flying duck, nor go on with a drag.
        clouds.View.DragEnabled = touch.Interactable;
        clouds.View.IsFrozen = !touch.Interactable;
        Placing.RectOf(sight.Duck).MotionAlpha = Math.Clamp((sight.DepthOf(Duck) - FirstSeen) / (WhollySeen - FirstSeen), 0, 1);
        if (!_follows)
            return;
        clouds.Scroll(MathF.Max(clouds.Position, Duck - _hover - Lead));
        Highest = clouds.Position;
        _follows = !touch.Interactable;
    }

    public override Task ShowProgress(GenericProgressMissionBarComponentData data, GenericProgressMission mission) => Task.CompletedTask;
    public override Task ShowUncompletedMission(GenericProgressMissionBarComponentData data, GenericProgressMission mission) => Task.CompletedTask;
    public override Task ShowCompleteMission(GenericProgressMissionBarComponentData data, GenericProgressMission mission) => Task.CompletedTask;
    public override void ShowRewardRevealAnimation() { }
}
