using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// A side button that fills from below with each step. Before the last one it has a golden rim, and a larger picture in front of it.
/// </summary>
public sealed class FillingButton : Component
{
    /// <summary>The picture is so large that it sticks out of the button, and so far up that the number below stays free.</summary>
    private const float Grown = 1.45f, Raised = 20;

    private readonly LocalizedText _count;
    private readonly SceneObject _rim;
    private readonly RectTransform _picture;
    private readonly Image _filling;
    private readonly string _icon, _nearlyIcon;

    /// <param name="icon">The name of its picture.</param>
    /// <param name="nearlyIcon">The picture before the last step.</param>
    /// <param name="click">Called by a tap.</param>
    /// <param name="look">The colours of the button.</param>
    public FillingButton(string icon, string nearlyIcon, Action click, Look look)
    {
        _icon = icon;
        _nearlyIcon = nearlyIcon;
        var button = Pieces.SideButton(icon, _count = Pieces.SideButtonLabel("", look), click, look).SceneObject.With(this);
        _picture = Placing.RectOf(button.Child(0));
        button.Add(_rim = Pieces.Plate(Surfaces.Frame(Pieces.Gold, Pieces.SideRadius), Pieces.SideWidth, Pieces.SideHeight).At(0, 0).Off());
        var filling = Pieces.Group(Pieces.SideWidth, Pieces.SideHeight).At(0, 0);
        button.Add(filling);
        _rim.SiblingIndex = 0;
        filling.SiblingIndex = 0;
        _filling = filling.Add(new Image());
    }

    public void Show(int reached, int needed)
    {
        _count.SetNonLocalizedText($"{reached}/{needed}");
        _filling.Sprite = Pieces.Drawn(
            $"filled {reached}/{needed}", new Vector2(Pieces.SideWidth, Pieces.SideHeight),
            0, canvas => Fill(canvas, (float)reached / needed));
        _rim.Active = reached == needed - 1;
        _picture.SceneObject.Get<Image>()!.Sprite = Pieces.Picture(_rim.Active ? _nearlyIcon : _icon);
        (_picture.LocalScale, _picture.MotionOffset) = _rim.Active ? (new(Grown), new(0, Raised)) : (Vector3.One, Vector2.Zero);
    }

    /// <summary>Light, as high as the share of the face.</summary>
    private static void Fill(SKCanvas canvas, float share)
    {
        const float rim = 8, wave = 22, bottom = Pieces.SideHeight - Pieces.SideDepth - rim;
        using var face = new SKRoundRect(new SKRect(rim, rim, Pieces.SideWidth - rim, bottom), Pieces.SideRadius - rim);
        canvas.ClipRoundRect(face, antialias: true);
        var top = bottom - share * (bottom - rim);
        using var liquid = Paints.Path(
            $"M0 {top} Q{Pieces.SideWidth / 4} {top - wave} {Pieces.SideWidth / 2} {top} T{Pieces.SideWidth} {top} V{bottom} H0Z");
        canvas.Shape(liquid, Paints.Down(top, bottom, Color.White.Fade(0.5f), Color.White.Fade(0.25f)));
    }
}
