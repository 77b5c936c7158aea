using System.Numerics;
using Modules.Gift.Scripts;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Rewards.Flights;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Feast;

/// <summary>Friends from elsewhere bring the prize to the feast, on a cloth over their heads.</summary>
internal sealed class PrizeBearers : Component
{
    private const float Size = 230, ClothWidth = 800, ClothHeight = 160, Way = 1300, Seconds = 0.7f, HopHeight = 54, Leap = 240, LeapSeconds = 0.5f, BetweenLeaps = 0.14f, SplashSeconds = 0.4f;
    private const int Hops = 4;

    private readonly RewardsHolderView _prizes = new(ClothWidth) { PictureSize = 204, HasLargePictures = true };
    private readonly SceneObject _all, _splash;
    private readonly ParticleSystem _drops = Sparkles(260);

    public PrizeBearers()
    {
        _all = Group(0, 0,
            Bearer("tiger", -270, 0.2f), Bearer("koala", 270, 0.7f),
            Layer(PictureAt(ClothWidth, "picnicBlanket"), ClothWidth, ClothHeight).At(0, Size + ClothHeight * 0.36f),
            Layer(Runner, ClothWidth, ClothHeight).At(0, Size + ClothHeight * 0.36f),
            _prizes.At(0, Size + 143)).At(0, 0);
        Group(0, 0, _all, _splash = Group(0, 0, Glow(900).At(0, 0), Glow(460).At(0, 0)).Off(), Group(0, 0).With(_drops)).With(this);
        GoTo(0);
    }

    public void SetRewards(GenericRewardsData? rewards) => _prizes.SetRewards(rewards, new TooltipAnalyticData(true));

    /// <summary>In hops, from the left.</summary>
    public async Task Come()
    {
        SceneObject.Active = true;
        await Move.Value(0, 1, Seconds, GoTo).Ease(Ease.OutQuad).For(SceneObject);
    }

    /// <summary>With the empty cloth, on to the right.</summary>
    public async Task Leave() => await Move.Value(1, 2, Seconds, GoTo).Ease(Ease.InQuad).For(SceneObject);

    /// <summary>One after the other the prizes leap into the hole, and whoever has carried them is glad. Done when the last one is there.</summary>
    /// <param name="purse">Where one is in sight, coins leap there.</param>
    public async Task Give(CoinPurse purse)
    {
        foreach (var bearer in SceneObject.GetAllInChildren<Breathing>())
            bearer.Play(Act.Rejoice, 1);
        foreach (var prize in _prizes.Views)
        {
            var isCounted = purse.IsInSight && prize.SceneObject.Parent?.Get<EntityWrapperView>()?.Gift == GiftType.Coin;
            _ = PartMotion.Of(prize.SceneObject).LeapInto(isCounted ? purse.CoinPosition : PartMotion.LobbyHole, LeapSeconds, Leap);
            _ = Move.Sequence().For(SceneObject).InsertCall(LeapSeconds, isCounted ? Ring : Splash);
            await Wait.Seconds(BetweenLeaps);
        }
        await Wait.Seconds(LeapSeconds - BetweenLeaps);
    }

    private static void Ring() => SoundManager.Instance?.PlaySoundFx(SoundFxType.CoinArrived, 0, isLooping: false);

    /// <summary>Light, where something has fallen into the hole.</summary>
    private void Splash()
    {
        _splash.Active = true;
        _splash.Transform.Position = _drops.Transform.Position = PartMotion.LobbyHole;
        _ = PartMotion.Of(_splash).Scale(1, SplashSeconds).From(new Vector2(0.3f)).Ease(Ease.OutQuad);
        _ = PartMotion.Of(_splash).Alpha(0, SplashSeconds).From(1).Ease(Ease.InQuad);
        _drops.Play();
    }

    private void GoTo(float share) => Placing.RectOf(_all).MotionOffset = new Vector2(-Way * (1 - share), HopHeight * MathF.Abs(MathF.Sin(share * Hops * MathF.PI)));

    /// <summary>Plain, along the cloth's near edge: the numbers stand before it.</summary>
    private static Sprite Runner => GameHost.Current.Part<SpriteAtlas>().Bake("prizeRunner", new Vector2(ClothWidth, ClothHeight), 0, default, static canvas =>
    {
        using var strip = Paints.Path($"M89 58 H711 L767 127 H33Z");
        canvas.Shape(strip, Paints.Down(58, 127, Color.Hex("FFFBF4"), Color.Hex("FFE9D2")));
    });

    private static SceneObject Bearer(string animal, float x, float phase) => Standing(Figure(Stance.Lifting.Of(animal), Size, phase, hops: false), x, 0);
}
