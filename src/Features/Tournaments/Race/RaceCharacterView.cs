using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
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

    private readonly AsyncImage _head;
    private readonly LocalizedText _number;
    private IPlayerIconService? _icons;

    public RaceCharacterView(int color, float height)
    {
        var scale = height / Height;
        var head = Group(Head * scale, Head * scale);
        head.Add(new Image { KeepsAspect = true });
        _head = head.Add(new AsyncImage());
        var body = Group(Width * scale, Body * scale).Bottom(0);
        body.Add(new Image { Sprite = Picture($"runner{Colors[color % Colors.Length]}"), KeepsAspect = true });
        Group(Width * scale, height, body, head.Top(0, -2 * scale), (_number = Label("", LargeInk.At(30 * scale), 40 * scale)).Top(98 * scale, -2 * scale)).With(this);
    }

    [Inject]
    public void Inject(IPlayerIconService? icons = null) => _icons = icons;

    /// <summary>For a picture of a race.</summary>
    public static SceneObject Of(int color, int icon)
    {
        var runner = new RaceCharacterView(color, 250);
        runner.Show(icon, "");
        runner.SceneObject.Add(new Floating(height: 12, seconds: 0.5f + 0.03f * color, swing: 4, phase: color / 5f));
        return runner;
    }

    public void Show(int icon, string? url) => _head.Load(_icons?.GetSocialAvatarOrIconAvatar(url, icon) ?? new ResourceAsset($"Avatars/{icon}"));
    public void SetScore(long score) => _number.SetNonLocalizedText($"{score}");
}
