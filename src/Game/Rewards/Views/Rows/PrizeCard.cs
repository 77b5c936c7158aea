using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>What a screen hands over, on a card that is as large as its rewards.</summary>
public sealed class PrizeCard : Component
{
    private const float Widest = 820, Narrowest = 480, Around = 64;

    private readonly RewardsHolderView _rewards;

    /// <param name="pictureSize">Of each reward.</param>
    public PrizeCard(float pictureSize)
    {
        _rewards = new(Widest) { PictureSize = pictureSize, HasLargePictures = true };
        Panel(Narrowest, pictureSize + 2 * Around, _rewards.At(0, 0)).With(this);
    }

    public void SetRewards(GenericRewardsData? rewards, TooltipAnalyticData analytics)
    {
        _rewards.SetRewards(rewards, analytics);
        var (lines, inLine) = _rewards.LinesOf(_rewards.Views.Count);
        var size = new Vector2(inLine, lines - 1) * _rewards.Pitch + new Vector2(0, _rewards.PictureSize) + new Vector2(2 * Around);
        Placing.RectOf(SceneObject).SizeDelta = size with { X = MathF.Max(size.X, Narrowest) };
    }
}
