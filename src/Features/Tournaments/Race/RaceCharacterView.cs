using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Storage;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.Localization;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>A runner: a player's animal or photo on legs, with a number on the chest.</summary>
public sealed class RaceCharacterView : Component, IEachFrame
{
    /// <summary>Measures of the drawing. The head and the body overlap.</summary>
    private const float Width = 128, Height = 172, HeadSize = 100, Body = 100;

    /// <summary>The middle of the drawing, and the share of the head in a standing animal.</summary>
    private const float Middle = 52, HeadShare = 0.56f, HeadMiddle = 0.28f;

    private const float LegBone = 18, LegWidth = 14, ArmBone = 18, ArmWidth = 13, Line = 5, MostLine = 11;

    private static readonly string[] Colors = ["Pink", "Blue", "Green", "Orange", "Violet"];
    private static readonly Color[] Shoes = [.. ((string[])["EE3F70", "2B95F3", "43BE2D", "FF9F1C", "7D57EE"]).Select(Color.Hex)];

    /// <summary>The colours of arms and legs, by the number of the picture. A photo has skin.</summary>
    private static readonly Color[] Furs =
    [
        .. ((string[])["F29A3C", "3A3A5C", "EDEFFC", "F07A38", "6BCB40", "A5622F", "AAB4CF", "8F70E2", "4658AE", "F9A9BC", "F5A63A", "FFD23F"])
            .Select(Color.Hex),
    ];
    private static readonly Color Skin = Color.Hex("FFE3BE");

    /// <summary>A cheering animal needs more room for its arms.</summary>
    private const float CheeringWidth = 148, CheeringBody = 112;

    private readonly AsyncImage _photo;
    private readonly AnimalHead _animal;
    private readonly SceneObject _body;
    private readonly RunnerLimb[] _legs = [], _arms = [];
    private readonly Image? _cheers;
    private readonly LocalizedText _number;
    private readonly Sweat? _sweat;
    private readonly float _scale, _own;
    private IPlayerIconService _icons = null!;
    private float _step;

    /// <param name="isCheering">If true, the runner stands with both arms in the air. Only the player does, in a pink shirt.</param>
    public RaceCharacterView(int color, float height, bool isCheering = false)
    {
        // Each runner has its own rhythm.
        _scale = height / Height;
        _own = 1 + 0.07f * (color * 2 % 5);
        _step = color * 0.37f;
        var whole = HeadSize / HeadShare * _scale;
        _animal = new AnimalHead(color / 5f);
        Head = Group(HeadSize * _scale, HeadSize * _scale, Group(whole, whole, _animal.SceneObject).At(0, (HeadMiddle - 0.5f) * whole));
        Placing.RectOf(Head).Pivot = new Vector2(0.5f, 0.12f);
        var photo = Group(HeadSize * _scale, HeadSize * _scale).At(0, 0);
        photo.Add(new Image { KeepsAspect = true });
        _photo = photo.Add(new AsyncImage());
        Head.Add(photo);
        SceneObject[] behind;
        if (isCheering)
            behind = [(_cheers = Part("Cheering").Get<Image>()!).SceneObject];
        else
        {
            var line = MathF.Min(Line * _scale, MostLine);
            _legs = [Leg(), Leg()];
            _arms = [Arm(), Arm()];
            behind = [Joint(_arms[0], 25, 106), Joint(_arms[1], 75, 106), Joint(_legs[0], 37, 131), Joint(_legs[1], 63, 131)];
            _sweat = new Sweat(_scale);

            RunnerLimb Leg() => new(LegBone * _scale, LegWidth * _scale, line, Shoe(Shoes[color % Shoes.Length]));
            RunnerLimb Arm() => new(ArmBone * _scale, ArmWidth * _scale, line);
        }
        _body = Group(Width * _scale, height, [.. behind, Part(isCheering ? "Winner" : Colors[color % Colors.Length]),
            Head.Top(-7 * _scale, -2 * _scale),
            (_number = Label("", LargeInk.At(31 * _scale), 38 * _scale)).At(isCheering ? 0 : -2 * _scale, height / 2 - 111.5f * _scale)]);
        Placing.RectOf(_body).Pivot = new Vector2(0.5f, 0.2f);
        Group(Width * _scale, height, _body.At(0, 0)).With(this);
        if (_sweat != null)
            Head.Add(_sweat);

        SceneObject Part(string name)
        {
            var (width, body) = isCheering ? (CheeringWidth, CheeringBody) : (Width, Body);
            var part = Group(width * _scale, body * _scale).Bottom(0);
            part.Add(new Image { Sprite = PictureAt(width * _scale, $"runner{name}"), KeepsAspect = true });
            return part;
        }

        SceneObject Joint(RunnerLimb limb, float x, float y) => limb.SceneObject.Corner(Vector2.UnitY, (x - Middle + Width / 2) * _scale, y * _scale);
    }

    /// <summary>True while moving to the next place. Otherwise, the runner runs on the spot.</summary>
    public bool IsSprinting { get; set; }

    /// <summary>If true, the runner looks back at the others.</summary>
    public bool IsAhead { get; set; }

    public bool IsTired { get; set; }

    /// <summary>The runner laughs, and doesn't look back any more.</summary>
    public bool HasWon { get; set; }

    /// <summary>The runner's head. A crown that is added to it moves with it.</summary>
    public SceneObject Head { get; }

    private Gait Gait => IsSprinting ? Gait.Sprint : IsTired ? Gait.Tired : Gait.Run;

    [Inject]
    public void Inject(IPlayerIconService icons) => _icons = icons;

    /// <summary>Used for pictures of a race.</summary>
    public static SceneObject Of(int color, int icon, float height = 250)
    {
        var runner = new RaceCharacterView(color, height);
        runner.Show(icon, "");
        runner.SetScore(color + 1);
        return runner;
    }

    public void EachFrame()
    {
        var now = GameHost.Current.Clock.Now;
        if (_cheers != null)
        {
            _animal.Turn(0, Mood.Laughing);
            return;
        }
        var gait = Gait;
        _step = (_step + GameHost.Current.Clock.Delta / (gait.Seconds * _own)) % 1;
        for (var side = 0; side < 2; side++)
        {
            var ((thigh, shin), (upper, lower)) = (gait.Leg(_step + side * 0.5f), gait.Arm(_step + side * 0.5f));
            var outwards = side == 0 ? -1 : 1;
            _legs[side].Bend(outwards * thigh, outwards * shin);
            _arms[side].Bend(outwards * upper, outwards * lower);
        }
        var isTired = gait == Gait.Tired;
        var back = IsAhead && !IsSprinting && !HasWon ? Gait.GlanceBack(now) : 0;
        var (body, head) = (Placing.RectOf(_body), Placing.RectOf(Head));
        body.MotionOffset = new Vector2(0, gait.Rise(_step) * Height * _scale);
        body.MotionAngle = -gait.Lean * MathF.Sin(_step * MathF.Tau);
        // The head follows the body a moment later and stays level, except that tired runners let it hang.
        var late = _step - 0.08f;
        head.MotionOffset = new Vector2(0, (gait.Rise(late) - gait.Rise(_step)) * 0.7f * Height * _scale);
        head.MotionAngle = (isTired ? 0.4f : 0.8f) * gait.Lean * MathF.Sin(late * MathF.Tau) + 9 * back;
        var mood = isTired ? Mood.Panting : HasWon || back > 0.7f ? Mood.Laughing : Mood.Awake;
        _animal.Turn(HasWon ? 0 : 0.8f - 2.6f * back, mood);
        _animal.Flutter(1 + 2.4f * (gait.Rise(_step - 0.16f) - gait.Rise(_step)), 0);
        _sweat!.SceneObject.Active = isTired;
    }

    public void Show(int icon, string? url)
    {
        var animals = GameHost.Current.Part<ContentResources>().Load<string[]>("avatars") ?? [];
        var isAnimal = string.IsNullOrEmpty(url) && icon >= 0 && icon < animals.Length;
        _animal.SceneObject.Parent!.Active = isAnimal;
        _photo.SceneObject.Active = !isAnimal;
        if (isAnimal)
        {
            var size = HeadSize / HeadShare * _scale;
            _animal.Show($"{animals[icon]}Standing", size, new Vector2(size));
        }
        else
            _photo.Load(_icons.GetSocialAvatarOrIconAvatar(url, icon));
        var fur = isAnimal && icon < Furs.Length ? Furs[icon] : Skin;
        if (_cheers != null)
            _cheers.Tint = fur;
        foreach (var limb in (ReadOnlySpan<RunnerLimb>)[.. _legs, .. _arms])
            limb.Tint(fur);
    }

    /// <summary>Shows the score on the chest.</summary>
    public void SetScore(long score) => _number.SetNonLocalizedText($"{score}");

    /// <summary>The shoe at the end of a leg, seen from the front.</summary>
    private SceneObject Shoe(Color color)
    {
        var (size, line) = (new Vector2(30, 21) * _scale, MathF.Min(Line * _scale, MostLine));
        var shoe = new SceneObject("shoe", new RectTransform { SizeDelta = size, Pivot = new Vector2(0.5f, 0.56f) });
        shoe.Add(new Image
        {
            Sprite = GameHost.Current.Part<SpriteAtlas>().Bake($"runnerShoe {color} {_scale:0.##}", size, 2, default, canvas =>
            {
                canvas.Round(0, 0, size.X, size.Y, size.Y / 2, Paints.Plain(Color.Hex("4A2A12")));
                canvas.Round(line, line, size.X - line, size.Y - line, size.Y / 2 - line, Paints.Plain(Color.White));
                canvas.Round(line, line, size.X - line, size.Y - line - 2.6f * _scale, size.Y / 2 - line, Paints.Plain(color));
            }),
        });
        return shoe;
    }
}
