/*
 * Draws the pig in layers and moves them by the clock. Fill decides what is seen: the height of
 * the heap, the face, and whether coins still fall. EachFrame derives the coin's fall and the
 * squash after it from the time since _begins, modulo _pause, so the two stay in step without any
 * stored progress. DropCoins changes these two fields for a while and plays its sounds at the
 * moments when EachFrame has a coin land.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Store.PiggyBank;

/// <summary>A pig of glass. The coins in it rise with their amount, and now and then another one drops in.</summary>
public sealed class PiggyBankAnimationView : Component, IEachFrame
{
    private const float DrawnWidth = 580, DrawnHeight = 540, SecondsBetweenCoins = 2,
        SecondsBetweenManyCoins = 0.65f, FallSeconds = 0.45f, SquashSeconds = 0.35f;
    /// <summary>
    /// The fill is rounded to sixteenths, so there are at most 17 different heaps to bake, step 0
    /// included.
    /// </summary>
    private const int Steps = 16;

    /// <summary>The outline of its body, as in the pictures.</summary>
    private const string Body =
        "M300 92 C398 82 470 122 502 192 C516 222 520 250 518 282 C512 398 420 462 292 462 C150 462 56 390 56 278 C56 168 160 102 300 92Z";

    private const float SecondsBetweenBlinks = 3.4f, BlinkSeconds = 0.13f, Closed = 0.12f,
        SecondsBetweenTwitches = 2.9f, TwitchSeconds = 0.5f, TwitchDegrees = 9, EarDegrees = 120;

    private readonly Breathing _breathing = new(0.8f) { Seconds = 2, Acts = [] };
    private readonly SceneObject _pig, _coin, _lock, _glitter, _ear, _eyes, _calm, _smile, _full;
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
        // The heap lies between back and front, so the coins seem to be inside. The parts that
        // move or change are taken out of the front and come back as layers of their own; a name
        // in only one of the two places would be missing or drawn twice.
        _pig = Group(
            size.X, size.Y, Whole(Picture("piggyBack")), _heap.At(0, 0),
            Whole(Without("piggyFront", "ear", "eyes", "calm", "smile", "full", "snout")),
            _ear = Whole(PartOf("piggyFront", 0, "ear")), _eyes = Whole(PartOf("piggyFront", 0, "eyes")),
            _calm = Whole(PartOf("piggyFront", 0, "calm")), _smile = Whole(PartOf("piggyFront", 0, "smile")),
            _full = Whole(PartOf("piggyFront", 0, "full")), Whole(PartOf("piggyFront", 0, "snout")),
            _lock = Icon("lock", 130 * _size).At(-10 * _size, -40 * _size).SceneObject,
            _glitter = Twinkles(width * 0.46f, size.Y * 0.2f).At(-10 * _size, -110 * _size));
        // These layers are as large as the whole pig, so each needs a turning point within the
        // picture, as fractions of its size: the ear turns about one, the eyes close towards the
        // other.
        Placing.RectOf(_ear).Pivot = new Vector2(0.67f, 0.76f);
        Placing.RectOf(_eyes).Pivot = new Vector2(0.76f, 0.65f);
        Group(size.X, size.Y, GroundShadow(width * 0.72f).Bottom(-16), _coin = Icon("coin", 92 * _size * 1.05f).SceneObject.At(-32 * _size, 0),
            Group(size.X, size.Y, _pig.At(0, 0)).Add(_breathing).At(0, 0)).With(this);

        SceneObject Whole(Sprite picture) => Layer(picture, size.X, size.Y);
    }

    /// <summary>Until it is for sale.</summary>
    public bool IsLocked { set => _lock.Active = value; }

    /// <param name="ratio">From 0 (empty) to 1 (full).</param>
    public void Fill(float ratio)
    {
        // Rounds up, so that even a few coins show: 0.01 gives step 1, 0.5 gives 8, and a ratio
        // above 15/16 gives 16, which counts as full here.
        var step = ratio <= 0 ? 0 : Math.Max((int)MathF.Ceiling(Math.Min(ratio, 1) * Steps), 1);
        _isFull = step == Steps;
        _breathing.Acts = _isFull ? [Act.Bounce] : [];
        // The more is in it, the better its mood.
        _calm.Active = step < Steps / 2;
        _smile.Active = step >= Steps / 2;
        _full.Active = _isFull;
        _eyes.Active = !_isFull;
        _heap.SceneObject.Active = _glitter.Active = step > 0;
        _heap.Sprite = GameHost.Current.Part<SpriteAtlas>().Bake(
            $"piggyHeap {step}", new Vector2(DrawnWidth, DrawnHeight), 0, default, canvas => DrawHeap(canvas, (float)step / Steps));
    }

    /// <summary>Drops one coin shortly after the other, each with a sound. Ends when the last one is in.</summary>
    public async Task DropCoins(int count)
    {
        _begins = GameHost.Current.Clock.Now;
        _pause = SecondsBetweenManyCoins;
        for (var i = 0; i < count; i++)
        {
            // The first coin needs only its fall of 0.45 seconds. The others land 0.65 seconds
            // apart, at 1.1, 1.75 and so on, just as in EachFrame.
            await Wait.Seconds(i == 0 ? FallSeconds : SecondsBetweenManyCoins, Token);
            SoundManager.Instance?.PlaySoundFx(SoundFxType.PiggyCoinEnter, 0, isLooping: false);
        }
        // Sets the cycle to the moment of landing: the squash of the last coin can begin, and the
        // next coin falls after 2 - 0.45 = 1.55 seconds.
        _begins = GameHost.Current.Clock.Now - FallSeconds;
        _pause = SecondsBetweenCoins;
    }

    /// <summary>Each arriving coin presses the piggy down a little.</summary>
    public void EachFrame()
    {
        var time = (float)((GameHost.Current.Clock.Now - _begins) % _pause);
        var since = time - FallSeconds;
        _coin.Active = !_isFull && time < FallSeconds;
        Placing.RectOf(_coin).MotionOffset = new Vector2(0, (330 - 150 * MathF.Pow(time / FallSeconds, 2)) * _size);
        // Half a sine wave: 0 on landing, 1 after 0.175 seconds, 0 again after 0.35.
        var press = since is > 0 and < SquashSeconds ? MathF.Sin(since / SquashSeconds * MathF.PI) : 0;
        if (_isFull)
            press = 0;
        var pig = Placing.RectOf(_pig);
        pig.MotionOffset = new Vector2(0, press * -7 * _size);
        pig.MotionScale = new Vector2(1 + press * 0.02f, 1 - press * 0.03f);
        Live(GameHost.Current.Clock.Now, press);
    }

    /// <summary>It blinks, and its ear twitches and follows the movements of the body.</summary>
    private void Live(double now, float press)
    {
        Placing.RectOf(_eyes).MotionScale = new Vector2(1, now % SecondsBetweenBlinks < BlinkSeconds ? Closed : 1);
        var twitch = (float)(now % SecondsBetweenTwitches) / TwitchSeconds;
        // The twitch is two full swings that fade to nothing. On top of it, a full press turns the
        // ear by 120 * 0.05 = 6 degrees.
        Placing.RectOf(_ear).MotionAngle = (twitch < 1 ? TwitchDegrees * MathF.Sin(twitch * 2 * MathF.Tau) * (1 - twitch) : 0)
            + EarDegrees * (press * 0.05f - _breathing.HeadOffset.Y / Placing.RectOf(_pig).Size.Y);
    }

    /// <summary>Draws the same heap, higher or lower. Below it, there is a second one.</summary>
    private static void DrawHeap(SKCanvas canvas, float ratio)
    {
        const float lowest = 128, highest = -150, below = 175;
        using var body = SKPath.ParseSvgPathData(Body);
        var heap = Picture("piggyHeap");
        // Clipped before the canvas is moved, so the outline stays in place while the heap rises
        // in it.
        canvas.ClipPath(body, antialias: true);
        // Starts with the lower layer, and the loop then moves up by 175 for the upper one. At a
        // ratio of 0.5 they lie at 164 and -11, at 1 they lie at 25 and -150.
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
