/*
 * Fires two particle cannons in the lower corners together when the signal arrives that all goals
 * have been shown.
 */
using Nelvora.Engine.Particles;
using Nelvora.Game.HoleGame.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Play;

/// <summary>Paper from both lower corners when the last goal has its tick.</summary>
internal sealed class WinCheer : Component
{
    private readonly ParticleSystem _left = Cannon(68), _right = Cannon(112);

    public WinCheer() => Group(0, 0,
        Group(0, 0).Corner(Vector2.Zero, -20, 260).Add(_left), Group(0, 0).Corner(Vector2.UnitX, -20, 260).Add(_right)).Fill().With(this);

    /// <summary>
    /// Paired with OnDisable, so a disabled cheer stays quiet and enabling it again doesn't
    /// subscribe twice.
    /// </summary>
    protected override void OnEnable() => SignalBus.Get<HoleGameAllGoalsShownSignal>().Subscribe(Cheer);
    protected override void OnDisable() => SignalBus.Get<HoleGameAllGoalsShownSignal>().Unsubscribe(Cheer);

    private void Cheer()
    {
        _left.Play();
        _right.Play();
    }
}
