/*
 * Draws a hand on a screen of its own and lets it follow the first touch. Each frame turns the
 * touch's pixels into layout units, and a touch that begins or ends also swaps the picture and
 * starts a scaling. Without a touch the hand stays where it was last.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Motion;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.GameLoop.Effects;

/// <summary>A hand that goes where the finger is, and presses when it does: for films, and for those who look on.</summary>
public sealed class HandCursorView : Component, IEachFrame
{
    private const float PressedHandScale = 0.75f, PressedHandTime = 0.2f, UpHandScale = 1, UpHandTime = 0.2f;

    private readonly SceneObject _hand;
    private readonly Image _handImage = PointingHand(210);
    private readonly Sprite _handNormalSprite = Picture("hand"), _handPressSprite = Picture("handPressed");
    private Movement? _scaling;

    public HandCursorView()
    {
        Screen(_hand = Group(0, 0, _handImage).At(0, 0)).Stays().With(this);
        // The hand lies right at the finger, so a canvas that took input could catch touches meant
        // for what is below.
        SceneObject.Get<Canvas>()!.ReceivesInput = false;
    }

    /// <summary>The point at which the hand points, in the canvas's world.</summary>
    public Vector3 Place => _hand.Transform.Position;

    public void EachFrame()
    {
        var host = GameHost.Current;
        if (host.Part<TouchInput>().Touches is not [var touch, ..])
            return;
        var view = touch.Position / host.Part<CanvasRenderer>().ScreenSize;
        // The offset counts from the middle: a touch at 0.75 of the width and 0.5 of the height
        // gives a quarter of the layout's width and 0.
        Placing.RectOf(_hand).AnchoredPosition = CameraController.GetScaledScreenResolution() * (view - new Vector2(0.5f));
        if (touch.Phase == TouchPhase.Began)
            Show(_handPressSprite, PressedHandScale, PressedHandTime);
        else if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
            Show(_handNormalSprite, UpHandScale, UpHandTime);
    }

    protected override void OnDestroy() => _scaling?.Kill();

    private void Show(Sprite look, float scale, float seconds)
    {
        _handImage.Sprite = look;
        // A quick tap can end within the 0.2 seconds of the press, and then two movements would
        // pull at one scale.
        _scaling?.Kill();
        _scaling = _handImage.Transform.ScaleTo(scale, seconds);
    }
}
