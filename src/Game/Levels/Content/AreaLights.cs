using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Levels;

/// <summary>What completes an area's island: a string of lights, and a star that shines above it.</summary>
public sealed class AreaLights : Component
{
    private const float DrawingWidth = 280, DrawingHeight = 82, FlashSeconds = 0.5f, SecondsToComeClose = 0.5f;

    private static readonly Color Unlit = Color.Hex("8A83B4");

    /// <summary>Where each hangs in the drawing, and its light.</summary>
    private static readonly (float X, float Y, string Light)[] Bulbs = [(33, 40, "FF5C7E"), (86, 53, "FFC020"), (140, 57, "3AA8FF"), (194, 53, "7FE030"), (247, 40, "FF8A2A")];

    private readonly (Image Bulb, Image Glow)[] _lights;
    private readonly SceneObject _string, _star, _twinkles;

    /// <param name="width">Of the string.</param>
    /// <param name="star">Its middle, seen from where the string hangs.</param>
    /// <param name="starSize">Its rays are larger.</param>
    public AreaLights(float width, Vector2 star, float starSize)
    {
        var scale = width / DrawingWidth;
        var sparkles = Sparkles(300);
        _twinkles = Twinkles(width * 0.8f, 40, 2);
        var icon = Icon("starLarge", starSize).At(0, 0).SceneObject;
        icon.Add(new Floating(6, 3));
        _string = Group(0, 0, Part("string").SceneObject.At(0, 0)).At(0, width * -0.13f);
        _lights = [.. Bulbs.Select((bulb, number) => Hang(Part($"light{number + 1}"), scale * new Vector2(bulb.X - DrawingWidth / 2, DrawingHeight / 2 - bulb.Y), Glow(width * 0.42f), Color.Hex(bulb.Light)))];
        _string.Add(_twinkles.At(0, width * -0.03f));
        _star = Group(0, 0, Burst(230).At(0, 0), icon).At(star.X, star.Y);
        Group(width, 200, _star, Group(0, 0).At(star.X, star.Y).With(sparkles), _string).With(this);
        GoOn =
        [
            Call(PutOut), Wait(SecondsToComeClose), Pop(_string, 0.4f), Wait(0.1f),
            .. _lights.SelectMany(static light => (BaseCommand[])[Call(() => Shine(light)), Sound(SoundFxType.LotusArrived), Haptic(), Wait(0.24f)]),
            Wait(0.1f), Sound(SoundFxType.Win), Show(_twinkles), Call(sparkles.Play), Pop(_star, 0.6f),
        ];

        Image Part(string id) => Group(width, scale * DrawingHeight).Add(new Image { Sprite = PartOf("islandLights", width, id) });
    }

    public Vector3 Middle => (_string.Transform.Position + _star.Transform.Position) / 2;

    /// <summary>One after the other; then the star appears.</summary>
    public BaseCommand[] GoOn { get; }

    private (Image Bulb, Image Glow) Hang(Image bulb, Vector2 place, Image glow, Color light)
    {
        glow.Tint = light.Fade(0.8f);
        _string.Add(Group(0, 0, glow.At(0, 0), bulb.At(-place.X, -place.Y)).At(place.X, place.Y));
        return (bulb, glow);
    }

    private void PutOut()
    {
        _string.Active = _star.Active = _twinkles.Active = false;
        foreach (var (bulb, glow) in _lights)
            (bulb.Tint, glow.SceneObject.Active) = (Unlit, false);
    }

    private static void Shine((Image Bulb, Image Glow) light)
    {
        light.Bulb.Tint = Color.White;
        _ = PartMotion.Of(light.Glow.SceneObject).Scale(1, FlashSeconds).From(new Vector2(3));
        _ = PartMotion.Of(light.Bulb.SceneObject.Parent!).Scale(1, FlashSeconds).From(new Vector2(1.7f));
    }
}
