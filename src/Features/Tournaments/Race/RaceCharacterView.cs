using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.Localization;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Somebody who runs: a player's picture on legs, with a number on the chest.</summary>
public sealed class RaceCharacterView : Component
{
    /// <summary>Of the drawing: head and body overlap.</summary>
    private const float Width = 128, Height = 172, Head = 100, Body = 100;

    private static readonly string[] Colors = ["Pink", "Blue", "Green", "Orange", "Violet"];

    /// <summary>Of arms and legs, by the number of the picture. A photo has skin.</summary>
    private static readonly Color[] Furs = [.. ((string[])["F29A3C", "3A3A5C", "EDEFFC", "F07A38", "6BCB40", "A5622F", "AAB4CF", "8F70E2", "4658AE", "F9A9BC", "F5A63A", "FFD23F"]).Select(Color.Hex)];
    private static readonly Color Skin = Color.Hex("FFE3BE");

    /// <summary>Of whoever cheers: his arms need more room.</summary>
    private const float CheeringWidth = 148, CheeringBody = 112;

    private readonly AsyncImage _head;
    private readonly Image[] _limbs;
    private readonly LocalizedText _number;
    private IPlayerIconService? _icons;

    /// <param name="isCheering">He stands, with both arms in the air; so does only the player, whose shirt is pink.</param>
    public RaceCharacterView(int color, float height, bool isCheering = false)
    {
        var scale = height / Height;
        var head = Group(Head * scale, Head * scale);
        head.Add(new Image { KeepsAspect = true });
        _head = head.Add(new Face(Head * scale));
        SceneObject[] limbs = isCheering ? [Part("Cheering")] : [Part("Legs"), Part("Arm")];
        if (!isCheering)
        {
            head.Add(Running(color, 5 * scale, swing: 3, late: 0.16f));
            limbs[1].Add(Running(color, 3 * scale, swing: 7, late: 0.16f));
        }
        var shirt = Part(isCheering ? "Winner" : Colors[color % Colors.Length]);
        _limbs = [.. limbs.Select(static limb => limb.Get<Image>()!)];
        Group(Width * scale, height, [.. limbs, shirt, head.Top(0, -2 * scale), (_number = Label("", LargeInk.At(38 * scale), 44 * scale)).At(isCheering ? 0 : -2 * scale, height / 2 - 115.5f * scale)]).With(this);

        SceneObject Part(string name)
        {
            var (width, body) = isCheering ? (CheeringWidth, CheeringBody) : (Width, Body);
            var part = Group(width * scale, body * scale).Bottom(0);
            part.Add(new Image { Sprite = PictureAt(width * scale, $"runner{name}"), KeepsAspect = true });
            return part;
        }
    }

    [Inject]
    public void Inject(IPlayerIconService? icons = null) => _icons = icons;

    /// <summary>For a picture of a race.</summary>
    public static SceneObject Of(int color, int icon, float height = 250)
    {
        var runner = new RaceCharacterView(color, height);
        runner.Show(icon, "");
        runner.SetScore(color + 1);
        runner.SceneObject.Add(Running(color, height: 12, swing: 4));
        return runner;
    }

    /// <summary>Moves a runner, or what is on him, with his steps: each has his own.</summary>
    /// <param name="color">Whose.</param>
    /// <param name="height">Of a step.</param>
    /// <param name="swing">By degrees.</param>
    /// <param name="late">By this share of a step it follows him.</param>
    public static Floating Running(int color, float height, float swing, float late = 0) => new(height, seconds: 0.5f + 0.04f * color, swing, phase: color / 5f - late);

    public void Show(int icon, string? url)
    {
        _head.Load(_icons?.GetSocialAvatarOrIconAvatar(url, icon) ?? new ResourceAsset($"Avatars/{icon}"));
        foreach (var limb in _limbs)
            limb.Tint = string.IsNullOrEmpty(url) && icon >= 0 && icon < Furs.Length ? Furs[icon] : Skin;
    }

    /// <summary>On his chest.</summary>
    public void SetScore(long score) => _number.SetNonLocalizedText($"{score}");

    /// <summary>An animal's has the lines that all of him has.</summary>
    private sealed class Face(float size) : AsyncImage
    {
        private const string Shipped = "sprites/";

        protected override void SetSprite(Sprite? sprite) =>
            base.SetSprite(sprite?.Name.StartsWith(Shipped, StringComparison.Ordinal) == true ? PictureAt(size, sprite.Name[Shipped.Length..]) : sprite);
    }
}
