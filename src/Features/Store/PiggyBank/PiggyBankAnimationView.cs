using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Sounds;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Store.PiggyBank;

/// <summary>A pig of glass. The coins in it rise with their amount, and now and then another one drops in.</summary>
public sealed class PiggyBankAnimationView : Component, IEachFrame
{
    private const float DrawnWidth = 580, DrawnHeight = 540, SecondsBetweenCoins = 2, SecondsBetweenManyCoins = 0.65f, FallSeconds = 0.45f, SquashSeconds = 0.35f;
    private const int Steps = 16;

    /// <summary>Its body, as the pictures draw it.</summary>
    private const string Body = "M300 92 C398 82 470 122 502 192 C516 222 520 250 518 282 C512 398 420 462 292 462 C150 462 56 390 56 278 C56 168 160 102 300 92Z";

    private readonly SceneObject _pig, _coin, _glitter;
    private readonly Image _heap;
    private readonly float _size;
    private bool _isFull;
    private float _pause = SecondsBetweenCoins;
    private double _begins;

    public PiggyBankAnimationView(float width)
    {
        _size = width / DrawnWidth;
        var size = new Vector2(width, DrawnHeight * _size);
        _heap = Group(size.X, size.Y).Add(new Image());
        _pig = Group(size.X, size.Y, Layer("piggyBack"), _heap.At(0, 0), Layer("piggyFront"), _glitter = Twinkles(width * 0.46f, size.Y * 0.2f).At(-10 * _size, -110 * _size));
        Group(size.X, size.Y, GroundShadow(width * 0.72f).Bottom(-16), _coin = Icon("coin", 92 * _size * 1.05f).SceneObject.At(-32 * _size, 0), _pig.At(0, 0)).With(this);

        SceneObject Layer(string name) => Group(size.X, size.Y).Add(new Image { Sprite = Picture(name) }).SceneObject.At(0, 0);
    }

    /// <param name="ratio">From empty at 0 to full at 1.</param>
    public void Fill(float ratio)
    {
        var step = ratio <= 0 ? 0 : Math.Max((int)MathF.Ceiling(Math.Min(ratio, 1) * Steps), 1);
        _isFull = step == Steps;
        _heap.SceneObject.Active = _glitter.Active = step > 0;
        _heap.Sprite = GameHost.Current.Part<SpriteAtlas>().Bake($"piggyHeap {step}", new Vector2(DrawnWidth, DrawnHeight), 0, default, canvas => DrawHeap(canvas, (float)step / Steps));
    }

    /// <summary>One close after the other, and each is heard. Done when the last one is in.</summary>
    public async Task DropCoins(int count)
    {
        (_begins, _pause) = (GameHost.Current.Clock.Now, SecondsBetweenManyCoins);
        for (var i = 0; i < count; i++)
        {
            await Wait.Seconds(i == 0 ? FallSeconds : SecondsBetweenManyCoins, Token);
            SoundManager.Instance?.PlaySoundFx(SoundFxType.PiggyCoinEnter, 0, isLooping: false);
        }
        (_begins, _pause) = (GameHost.Current.Clock.Now - FallSeconds, SecondsBetweenCoins);
    }

    /// <summary>Full, it hops for joy; otherwise each coin that arrives presses it down a little.</summary>
    public void EachFrame()
    {
        var time = (float)((GameHost.Current.Clock.Now - _begins) % _pause);
        var since = time - FallSeconds;
        _coin.Active = !_isFull && time < FallSeconds;
        Placing.RectOf(_coin).MotionOffset = new Vector2(0, (330 - 150 * MathF.Pow(time / FallSeconds, 2)) * _size);
        var press = since is > 0 and < SquashSeconds ? MathF.Sin(since / SquashSeconds * MathF.PI) : 0;
        var rect = Placing.RectOf(_pig);
        rect.MotionOffset = new Vector2(0, _isFull ? press * 34 * _size : press * -7 * _size);
        rect.LocalScale = _isFull ? Vector3.One : new Vector3(1 + press * 0.02f, 1 - press * 0.03f, 1);
    }

    /// <summary>The same heap, higher or lower; a second one lies below the first.</summary>
    private static void DrawHeap(SKCanvas canvas, float ratio)
    {
        const float lowest = 128, highest = -150, below = 175;
        using var body = SKPath.ParseSvgPathData(Body);
        var heap = Picture("piggyHeap");
        canvas.ClipPath(body, antialias: true);
        canvas.Translate(0, lowest + (highest - lowest) * ratio + below);
        for (var layer = 0; layer < 2; layer++)
        {
            canvas.Save();
            canvas.Scale(DrawnHeight / heap.Size.Y);
            heap.Draw!(canvas);
            canvas.Restore();
            canvas.Translate(0, -below);
        }
    }
}
