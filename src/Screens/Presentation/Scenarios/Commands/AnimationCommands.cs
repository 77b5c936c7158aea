using Nelvora.Core.Views;
using Nelvora.Engine.Motion;

namespace Common.ScenarioEditor.ScenarioActions
{
    /// <summary>Plays a clip and waits for its length, or sets a trigger.</summary>
    public sealed class PlayAnimator(bool createsKeys = false) : ReferencingCommand
    {
        public ProxyObjectSaver<Animator> _animator = new(createsKeys);
        public string _animationName = "";
        public bool _isTrigger;

        protected override IObjectReference[] References => [_animator];

        public override Task Execute()
        {
            if (!_isTrigger)
                return _animator.Needed.PlayAsync(_animationName, 0);
            _animator.Needed.SetTrigger(_animationName);
            return Task.CompletedTask;
        }
    }
}

// The doubled name is part of the stored scripts.
namespace Common.ScenarioEditor.ScenarioActions.Common.ScenarioEditor.ScenarioActions
{
    /// <summary>Plays one clip, or any of several, from a point on and at a speed of its own.</summary>
    public sealed class PlayLegacyAnimationCommand(bool createsKeys = false) : ReferencingCommand
    {
        public ProxyObjectSaver<Animator> proxyAnimations = new(createsKeys);
        public string CurrentAnimationName = "";
        public bool ShouldPlayRandomClip;

        /// <summary>A share of the clip.</summary>
        public float AnimationStartTime;
        public float AnimationSpeed = 1;
        public List<string> AnimationClipNames = [];

        protected override IObjectReference[] References => [proxyAnimations];

        public override Task Execute()
        {
            if (proxyAnimations.Living is not { } animations)
                return Task.CompletedTask;
            var clip = ShouldPlayRandomClip ? AnimationClipNames[Random.Shared.Next(AnimationClipNames.Count)] : CurrentAnimationName;
            var length = animations.LengthOf(clip);
            animations.Speed = AnimationSpeed;
            animations.Play(clip, length * AnimationStartTime);
            return Pause(length * (1 - AnimationStartTime) / (AnimationSpeed == 0 ? 1 : AnimationSpeed));
        }
    }
}
