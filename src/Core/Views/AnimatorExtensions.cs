using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;

namespace Nelvora.Core.Views;

public static class AnimatorExtensions
{
    /// <summary>In seconds; 0 for a clip that doesn't exist.</summary>
    public static float AnimationLength(this Animator animator, string animationName, bool applyAnimatorSpeed = false)
    {
        var length = animator.Has(animationName) ? animator.LengthOf(animationName) : 0;
        return applyAnimatorSpeed && animator.Speed != 0 ? length / animator.Speed : length;
    }

    /// <summary>Ends when the rest of the clip has passed in game time, whatever the animator's speed is.</summary>
    public static Task PlayAsync(this Animator animator, string stateAndAnimationName, float normalizedTime)
    {
        var length = animator.AnimationLength(stateAndAnimationName);
        animator.Play(stateAndAnimationName, normalizedTime * length);
        var milliseconds = (int)(Math.Clamp(1 - normalizedTime, 0, 1) * length * 1000);
        return milliseconds == 0 ? Task.CompletedTask : Wait.Seconds(milliseconds / 1000.0);
    }
}
