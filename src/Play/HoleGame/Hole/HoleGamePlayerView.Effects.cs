/*
 * Gives the hole its sounds, bursts and other effects. CreateScenarios builds the lists of steps
 * and must run before a level starts, since the scenario fields are null until then. Some
 * scenarios are run through their fields, and those in _scenarioCached by key through Play.
 * Swallowing goes through ShowSwallow, whose sparks are held back while SwallowsMany is true.
 */
using Common.ScenarioEditor;
using Common.ScenarioEditor.ScenarioActions;
using Nelvora.Core.Collections;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Look;
using Nelvora.Game.HoleGame.Tricks;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class HoleGamePlayerView
{
    private static readonly Color Gold = Color.Hex("FFD23A"), Ice = Color.Hex("B9ECFF"), Green = Color.Hex("63D471");

    /// <summary>A thing that fills at least this share of the hole falls heavily.</summary>
    private const float BigBite = 0.5f;

    /// <summary>
    /// If more than Many things have fallen in within the last Moment, there are no sparks and streaks, since they would hide the falling things.
    /// </summary>
    private const int Many = 5;
    private const float Moment = 0.6f;

    private readonly ItemCounterTimeBased _lastSwallows = new(128);
    private readonly SwallowMelody _swallowMelody = new();
    private readonly Dictionary<string, ScenarioBase> _scenarioCached = [];
    private ScenarioBase? _levelUpScenario, _bombExplodeScenario, _lightningScenario, _hourglassScenario, _xpExtraOnScenario, _xpExtraOffScenario;
    private ScenarioBase? _expandBoosterOnScenario, _expandBoosterOffScenario, _magnetOnScenario, _magnetOffScenario, _magnetWaves;
    private ScenarioBase? _superBoosterActivatedScenario, _superBoosterEntryScenario, _superBoosterDeactivatedScenario;

    private static BoardRenderer Board => GameHost.Current.Part<BoardRenderer>();

    private bool SwallowsMany
    {
        get
        {
            // Old swallows are dropped on reading, so without this step the count would be too
            // high.
            _lastSwallows.CleanupFinished((float)GameHost.Current.Clock.Now, Moment);
            return _lastSwallows.Count > Many;
        }
    }

    /// <summary>Does nothing for a key without an effect.</summary>
    private void Play(string? key)
    {
        // The check comes first because looking up null in a dictionary throws.
        if (!string.IsNullOrEmpty(key))
            _scenarioCached.GetValueOrDefault(key).ExecuteSafe();
    }

    /// <param name="share">How much of the hole it fills.</param>
    private void ShowSwallow(float share)
    {
        _shape.Swallow();
        // The melody may give no pitch, and then this swallow makes no sound, though the shape
        // still moves.
        if (_swallowMelody.Next(GameHost.Current.Clock.Now) is { } pitch)
            SoundManager.Instance?.PlaySoundFxWithPitch(SoundFxType.TileClick, pitch, _swallowMelody.Volume);
        // Registered before Sparkle asks for the count, so a swallow counts itself: the sixth
        // within 0.6 seconds is the first without sparks.
        _lastSwallows.Register((float)GameHost.Current.Clock.Now);
        Sparkle(share >= BigBite ? Bursts.BigBite : Bursts.Swallow);
    }

    public void Glance(Vector3 place) => CameraFollow.Glance(place);

    /// <summary>Something large has tipped over the rim.</summary>
    private void ShowWeight(HeavyFall fall)
    {
        _shape.Swallow();
        CameraFollow.Jolt(fall.Weight);
        // Goes straight to the board and not through Sparkle, so a heavy fall shows even when many
        // things are falling in.
        Board.Effects.Burst(PlayerPosition, Bursts.Crumbling, HoleRadius);
    }

    private void Sparkle(BoardBurst kind)
    {
        if (!SwallowsMany)
            Board.Effects.Burst(PlayerPosition, kind, HoleRadius);
    }

    /// <summary>
    /// The lambda reads the place and the radius when the step runs, not when the scenario is
    /// built, so one scenario fits the hole at each size. Unlike Sparkle, it doesn't ask
    /// SwallowsMany.
    /// </summary>
    private BaseCommand Burst(BoardBurst kind) => Call(() => Board.Effects.Burst(PlayerPosition, kind, HoleRadius));
    private BaseCommand Ring(Color color) =>
        Burst(new BoardBurst(22, color, Color.White) { Radius = 1.05f, Outwards = (0.3f, 0.8f), Upwards = (2, 4) });

    private void CreateScenarios(SceneObject turned)
    {
        var heading = new HoleHeading(PlayerTouchMovement);
        turned.Add(heading);
        Scenario arrowIn = [Call(() => heading.IsShown = true)], arrowOut = [Call(() => heading.IsShown = false)];
        PlayerTouchMovement.arrowInScenario = arrowIn;
        PlayerTouchMovement.arrowOutScenario = arrowOut;
        // The growing sparks go through Sparkle and are left out in a crowd, while the wave is
        // shown in any case.
        Scenario levelUp =
            [Sound(SoundFxType.ExtraSlotActivation), Call(() => Sparkle(Bursts.Grow)), Burst(Bursts.Wave), Call(() => Board.SendWave()), Haptic()];
        Scenario bomb = [Sound(SoundFxType.PlaneExplode), Burst(Bursts.Explosion), Haptic(HapticFeedbackType.Hard)];
        Scenario lightning = [Sound(SoundFxType.PlaneActivation), Ring(Gold)], hourglass = [Sound(SoundFxType.GiftSound), Ring(Ice)];
        _levelUpScenario = levelUp;
        _bombExplodeScenario = bomb;
        _lightningScenario = lightning;
        _hourglassScenario = hourglass;
        Scenario extraOn = [Sound(SoundFxType.ExtraSlotPlacement), Ring(Green)], extraOff = [Sound(SoundFxType.MagnetSoundEnd), Burst(Bursts.Dust)],
            expandOn = [Sound(SoundFxType.SpringActivation), Burst(Bursts.Shrink), Haptic()],
            expandOff = [Sound(SoundFxType.MagnetSoundEnd), Burst(Bursts.Dust)];
        _xpExtraOnScenario = extraOn;
        _xpExtraOffScenario = extraOff;
        _expandBoosterOnScenario = expandOn;
        _expandBoosterOffScenario = expandOff;
        // The presents from a win streak have these effects when they are swallowed.
        _scenarioCached["PreboosterLightning"] = lightning;
        // The same object as _hourglassScenario, which the intro runs, so a change to its steps
        // shows in both places.
        _scenarioCached["PreboosterHourglass"] = hourglass;
        _scenarioCached["PreboosterXpExtra"] = extraOn;
        _magnetWaves = Loop(Burst(Bursts.Pull), Pause(0.2f));
        // Steps.Play is written out because this class has its own Play, which takes a key and
        // would hide the imported one.
        Scenario magnetOn = [Sound(SoundFxType.MagnetSoundStart), Meanwhile(Steps.Play(_magnetWaves))];
        // Binds to the very object that magnetOn plays, so _magnetWaves must be set before this
        // line. Setting the field anew later would leave both scenarios with the old loop.
        Scenario magnetOff = [Call(_magnetWaves.CancelExecution), Sound(SoundFxType.MagnetSoundEnd)];
        _magnetOnScenario = magnetOn;
        _magnetOffScenario = magnetOff;
        CreateSuperBooster();
        var gum = CreateGum();
        foreach (var power in PowerLook.Signs.Keys)
        {
            SceneObject[] signs = power == HoleGameItemPowerType.HoleBlocker ? [gum] : [];
            Scenario start = [Sound(SoundFxType.BoxDamageChains), Burst(Bursts.Dust), Haptic(), Show(signs)],
                end = [Sound(SoundFxType.ExtraSlotPlacement), Ring(Green), Hide(signs)];
            // The key is the power's name with a suffix, in the form HoleBlocker_start, and Play
            // finds the effect by exactly this text.
            _scenarioCached[$"{power}_start"] = start;
            _scenarioCached[$"{power}_end"] = end;
        }
    }

    private void CreateSuperBooster()
    {
        // The trail gets a function and not a value, so it can ask about the crowd again whenever
        // it needs to.
        var trail = new HoleTrail(this, () => SwallowsMany);
        _contentRoot.Add(trail);
        Scenario activated = [Call(() => trail.IsShown = true)], deactivated = [Call(() => trail.IsShown = false)];
        // Shows the trail itself, so it doesn't need the activated scenario to run as well.
        Scenario entry = [Sound(SoundFxType.SuperChameleonFireStart), Burst(Bursts.Grow), Call(() => trail.IsShown = true)];
        _superBoosterActivatedScenario = activated;
        _superBoosterDeactivatedScenario = deactivated;
        _superBoosterEntryScenario = entry;
    }

    /// <summary>Sticks to the rim, and leaves the hole open.</summary>
    private SceneObject CreateGum()
    {
        const string shape = "hole gum";
        // The board keeps the shape under its name, so a later call reuses it and makes just a new
        // object.
        if (!Board.HasShape(shape))
        {
            var skin = new MeshBuilder();
            foreach (var (angle, size) in ((float, float)[])[(0.2f, 0.4f), (0.6f, 0.55f), (1.05f, 0.35f), (2.9f, 0.35f), (3.3f, 0.5f), (5.2f, 0.45f)])
            {
                // The angles are in radians. Each ball is centred 1.2 base radii from the middle,
                // so the angle 0.2 gives about 1.18 base radii in x and 0.24 in z.
                var (sin, cos) = MathF.SinCos(angle);
                skin.At(cos * BaseHoleRadius * 1.2f, 0.1f, sin * BaseHoleRadius * 1.2f)
                    .Ball(new Vector3(size, 0.3f, size), new Paint(Color.Hex("FF7DB8"), 0.6f), 14);
            }
            Board.AddShape(shape, skin.Build(), hasShade: false);
        }
        var gum = new SceneObject("gum") { Active = false };
        gum.Add(new BoardMesh { Shape = shape, IsAwake = true });
        // Under the visual holder the gum is scaled by Grow together with the hole, which is why
        // its shape is built from the base radius.
        _visualHolder.Add(gum);
        return gum;
    }
}
