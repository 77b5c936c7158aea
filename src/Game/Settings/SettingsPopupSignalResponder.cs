using Nelvora.Engine.Motion;
using Nelvora.Game.Settings;
using UI.ScreenNS.SettingsNs;

namespace UI.ScreenNS.SettingsNs
{
    /// <summary>The settings have opened over a level; says what must be drawn before them.</summary>
    public sealed class SettingsPopupSortingOrderChangedSignal : Signal<int>;

    /// <summary>Carries false when the settings start to open, and true when they start to close.</summary>
    public sealed class SettingsAnimationStartSignal : Signal<bool>;
}

namespace Modules.UI.Settings.Scripts
{
    /// <summary>Whether a rotation takes the shorter way, or exactly the given degrees.</summary>
    public enum RotateMode { Fast, FastBeyond360 }

    /// <summary>A turn of a part of the screen.</summary>
    public readonly record struct AnimationData(Vector3 Target, float Duration, Ease Ease, RotateMode RotateMode);

    public sealed record SignalResponderAnimationData(bool ShouldPlayAnimation, AnimationData StartAnimationData, AnimationData EndAnimationData);

    /// <summary>
    /// Turns a part of the screen while the settings are open, and keeps it bright over those of a level. Only for who can invite friends.
    /// </summary>
    public sealed class SettingsPopupSignalResponder(RectTransform animationTarget, SignalResponderAnimationData animationData, Canvas? canvas = null)
        : GameView
    {
        private IInvitations? _inviteFriendsService;
        private Movement? _tween;

        [Inject]
        public void Construct(IInvitations? inviteFriendsService = null) => _inviteFriendsService = inviteFriendsService;

        protected override void OnWake()
        {
            if (_inviteFriendsService?.IsFeatureFlagActive() != true)
                return;
            Listen<SettingsPopupSortingOrderChangedSignal>(DrawAt);
            Listen<SettingsPopupOpenedSignal>(() => Turn(animationData.StartAnimationData));
            Listen<SettingsPopupClosedSignal>(() => Turn(animationData.EndAnimationData));
            Listen<SettingsAnimationStartSignal>(OnSettingsMove);
        }

        private void DrawAt(int order)
        {
            if (canvas != null)
            {
                canvas.OverrideSorting = true;
                canvas.Layer = SortingLayers.ScreenSpaceUI;
                canvas.Order = order;
            }
        }

        private void OnSettingsMove(bool isReversed)
        {
            if (isReversed)
                canvas?.OverrideSorting = false;
        }

        private void Turn(AnimationData turn)
        {
            if (!animationData.ShouldPlayAnimation)
                return;
            _tween?.Kill();
            var goal = turn.Target;
            if (turn.RotateMode == RotateMode.Fast)
                goal = animationTarget.LocalAngles + ShorterWay(goal - animationTarget.LocalAngles);
            _tween = animationTarget.RotateTo(goal, turn.Duration).Ease(turn.Ease);
        }

        private static Vector3 ShorterWay(Vector3 way) =>
            new(MathF.IEEERemainder(way.X, 360), MathF.IEEERemainder(way.Y, 360), MathF.IEEERemainder(way.Z, 360));
    }
}
