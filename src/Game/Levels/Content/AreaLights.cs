using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Levels;

/// <summary>The decoration of a completed island: garlands of lights from one thing to the next, and a star that shines above them.</summary>
public sealed class AreaLights : Component
{
    private const float LampSize = 24, SlowestBeat = 0.06f, QuickestBeat = 0.03f;

    /// <summary>The time until the lights hang in their places, before the first one is switched on.</summary>
    public const float SecondsToHang = 0.45f;

    private readonly Lamp[] _lamps;
    private readonly SceneObject _garlands, _star, _twinkles;

    /// <param name="star">The middle of the star, on the island, so that the star stands on something.</param>
    /// <param name="starSize">Without its rays.</param>
    public AreaLights(Vector2 star, float starSize, params Garland[] garlands)
    {
        Vector2[] ends = [.. garlands.SelectMany(static garland => (Vector2[])[garland.From, garland.To])];
        var (least, most) = (ends.Aggregate(Vector2.Min), ends.Aggregate(Vector2.Max));
        var middle = (least + most) / 2;
        var sparkles = Sparkles(300);
        var icon = Icon("starLarge", starSize).At(0, 0).SceneObject;
        icon.Add(new Floating(0, 3, swing: 4));
        _garlands = Group(0, 0, [.. garlands.Select(garland => garland.Draw(middle))]).At(middle.X, middle.Y);
        _lamps = [.. garlands.SelectMany(static garland => garland.BulbPlaces()).Select((place, number) => Hang(place - middle, number))];
        _twinkles = Twinkles(most.X - least.X, most.Y - least.Y + 40, 2);
        _garlands.Add(_twinkles.At(0, 0));
        _star = Group(0, 0, Burst(starSize * 1.9f).At(0, 0), icon).At(star.X, star.Y);
        Group(0, 0, _star, Group(0, 0).At(star.X, star.Y).With(sparkles), _garlands).With(this);
        GoOn =
        [
            Call(PutOut), Pop(_garlands, SecondsToHang),
            .. _lamps.SelectMany((lamp, number) => (BaseCommand[])
                [
                    Call(lamp.Flash), Sound(SoundFxType.LotusArrived), Haptic(),
                    Pause(float.Lerp(SlowestBeat, QuickestBeat, number / (float)_lamps.Length))]),
            Sound(SoundFxType.Win), Show(_twinkles), Call(sparkles.Play), Meanwhile(Pop(_star, 0.4f)),
        ];
    }

    /// <summary>The steps come one after the other, ever quicker. Done as soon as the star appears.</summary>
    public BaseCommand[] GoOn { get; }

    /// <summary>Hangs a lamp with its cap at this place of the cord.</summary>
    private Lamp Hang(Vector2 place, int number)
    {
        var lamp = new Lamp(LampSize, number);
        _garlands.Add(lamp.Whole.At(place.X, place.Y - LampSize * 0.4f));
        return lamp;
    }

    private void PutOut()
    {
        _garlands.Active = _star.Active = _twinkles.Active = false;
        Array.ForEach(_lamps, static lamp => lamp.IsLit = false);
    }
}
