/*
 * Stacks the bee's pictures, builds its scenarios once, and turns the picture to fit the flight.
 * The picture is nested: Face mirrors and turns the outer _sprite, while the scenarios fade or
 * shift the figure within it, so neither overwrites the other. Steer calls Face after it has set
 * the body's velocity, and the state changes start the scenarios.
 */
using Nelvora.Engine.Particles;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Characters;

public sealed partial class SaveThePiggyAttackerView
{
    private const float Width = 114;

    private readonly SceneObject _sprite;
    private readonly ScenarioBase _evaporateScenario, _flyAttackScenario, _flyRegularScenario, _bumpScenario, _flyHomeScenario, _laughScenario;
    private float _wobbleTimer;

    public SaveThePiggyAttackerView()
    {
        SceneObject angry, dizzy, smug, star, figure;
        var wings = Icon("beeWings", Width).At(0, 0);
        var smoke = new ParticleSystem(new ParticleSettings
        {
            Sprites = [StageArt.Puff],
            Burst = 6,
            Duration = 0.4f,
            Life = (0.3f, 0.6f),
            Speed = (40, 160),
            Size = (30, 60),
        })
        { PlaysAtOnce = false };
        var effects = Group(0, 0, star = Icon("bumpStar", 90).At(0, 0));
        star.Active = false;
        _sprite = Group(Width, Width, figure = Group(
            Width, Width, wings,
            Group(
                Width, Width, angry = Icon("bee", Width).At(0, 0),
                dizzy = Icon("beeDizzy", Width).At(0, 0).Off(), smug = Icon("beeSmug", Width).At(0, 0).Off())));
        var root = Group(0, 0, StageArt.Art(_sprite, effects));
        root.Add(_body);
        root.With(this);
        effects.Add(smoke);
        wings.SceneObject.Add(new Fluttering());
        _evaporateScenario = [Only(dizzy), Meanwhile(Play(smoke)), Fade(figure, 0, 0.35f)];
        _flyAttackScenario = [Only(angry)];
        _flyRegularScenario = [Only(angry)];
        // The random pause, 0.1 to 0.6 seconds, is drawn once for each bee, so a swarm does not
        // leave all at the same moment.
        _flyHomeScenario = [Only(dizzy), Pause(0.1f + 0.5f * Random.Shared.NextSingle()), Shift(figure, y: 2600, seconds: 1.6f)];
        _laughScenario = [Only(smug), Play(Loop(Shift(figure, y: 34, seconds: 0.12f), Shift(figure, seconds: 0.12f)))];
        _bumpScenario = [Only(dizzy), Pop(star, 0.1f), Pause(0.06f), Hide(star), Pause(0.1f), Only(angry)];
    }

    /// <summary>Wobbles on its way; attacking, it turns its sting to the piggy.</summary>
    private void Face(Vector2 place)
    {
        // Below a speed of 0.1 the picture keeps its last attitude, and the wobble stands still.
        if (_body.Velocity.LengthSquared() <= 0.01f)
            return;
        _wobbleTimer += StepSeconds;
        var isAttacking = _state == AttackerState.Attack;
        var look = isAttacking ? AttackerSteering.DirectionOf(_target!.Position - place) : _steering.Heading;
        // Attacking, the angle counts from straight down; otherwise from the side the bee faces,
        // so it stays within 90 degrees and the bee is not upside down. A look of (-0.6, 0.8)
        // gives about -53 degrees, and (0.6, 0.8) gives 53.
        var reference = isAttacking ? -Vector2.UnitY : new Vector2(look.X < 0 ? -1 : 1, 0);
        var angle = MathF.Atan2(reference.X * look.Y - reference.Y * look.X, Vector2.Dot(reference, look)) * 180 / MathF.PI;
        // The picture looks to the left.
        _sprite.Transform.LocalScale = new Vector3(look.X < 0 ? 1 : -1, 1, 1);
        _sprite.Transform.LocalAngles = new Vector3(0, 0, angle + _config.WobbleAmount * MathF.Sin(_wobbleTimer * _config.WobbleSpeed));
    }

    private sealed class Fluttering : Component, IEachFrame
    {
        /// <summary>
        /// Must be a whole number: the clock wraps at 1, and only whole beats join there without a
        /// jump.
        /// </summary>
        private const float Beats = 14;

        public void EachFrame() =>
            Placing.RectOf(this).MotionScale = new Vector2(1, 0.82f + 0.18f * MathF.Sin((float)(GameHost.Current.Clock.Now % 1) * Beats * MathF.Tau));
    }
}
