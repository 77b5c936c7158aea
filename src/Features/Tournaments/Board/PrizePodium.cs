/*
 * Builds a podium of three steps, each with a prize, a medal and an amount of coins. The
 * constructor fixes all sizes and positions from the two heights it gets. Show can then be called
 * repeatedly, and it changes only the prizes and the coins.
 */
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The rewards of the first three players.</summary>
public sealed class PrizePodium : Component
{
    public const float Height = 530;

    private const float StepWidth = 306, Edge = 54, Medal = 112, Usual = 190, Largest = 1.25f;

    private readonly Place[] _places;

    /// <param name="below">The additional height of the steps if something stands in front of their lower ends.</param>
    /// <param name="hidden">The height that is covered.</param>
    public PrizePodium(float below, float hidden)
    {
        // The array is in order of rank, which Show relies on. The layout below puts the second
        // place on the left and the third on the right.
        _places = [new(1, Winner, 284 + below, 236, hidden), new(2, Silver, 248 + below, 186, hidden), new(3, Bronze, 226 + below, 186, hidden)];
        Group(
            PopupWidth - 24, Height + below, _places[2].SceneObject.Bottom(0, 308),
            _places[1].SceneObject.Bottom(0, -308), _places[0].SceneObject.Bottom(0))
            .With(this);
    }

    /// <param name="prizeOf">Returns the prize of a rank.</param>
    public void Show(Func<int, GenericRewardsData?> prizeOf)
    {
        // Index 0 asks for the prize of rank 1.
        foreach (var (index, place) in _places.Index())
            place.Show(prizeOf(index + 1));
    }

    private sealed class Place : Component
    {
        private readonly RewardsHolderView _prize;
        private readonly LocalizedText _coins;
        private readonly SceneObject _sum;

        public Place(int rank, Look look, float height, float pictureSize, float hidden)
        {
            // This is the part of the step's front that stays visible. If below and hidden grow by
            // the same amount, it doesn't change.
            var front = height - Edge - hidden;
            // The coins grow with the visible front but never shrink. With no extra or covered
            // height, the first step has 284 - 54 = 230, which gives about 1.21, and the third has
            // 172, which is raised to 1.
            var growth = Math.Clamp(front / Usual, 1, Largest);
            _prize = new RewardsHolderView { PictureSize = pictureSize, _hideText = true, _hideInfoIcon = true };
            Group(StepWidth, height + pictureSize,
                PodiumStep(look, StepWidth, height).Bottom(0), GroundShadow(pictureSize * 1.1f).Bottom(height - 38),
                Group(StepWidth, pictureSize, _prize.At(0, 0)).Bottom(height - 30),
                Icon($"medal{rank}", Medal).Bottom(height - Edge / 2 - Medal / 2),
                // In the middle of the visible part of the step below the medal.
                Group(0, 0, _sum = Row(8, Icon("coin", 76 * growth), _coins = Hugging(Label("", Number.On(look).At(72 * growth), 0), 170)).At(0, 0))
                    .Bottom(hidden + (front - Medal / 2) / 2))
                .With(this);
        }

        public void Show(GenericRewardsData? prize)
        {
            _prize.SetRewards(prize, default);
            // A rank without a prize counts as 0 coins, which hides the icon and the number
            // together.
            var coins = prize == null ? 0 : RewardsUtil.GetCoinsAmount(prize);
            _sum.Active = coins > 0;
            _coins.SetNonLocalizedText(coins.ToLocalizedIntFormatNumber("N0"));
        }
    }
}
