using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>What the first three win.</summary>
public sealed class PrizePodium : Component
{
    public const float Height = 530;

    private const float StepWidth = 306, Coin = 76;

    private readonly Place[] _places;

    /// <param name="below">So much higher are the steps where something stands before their lower ends.</param>
    public PrizePodium(float below = 0)
    {
        _places = [new(1, Orange, 284 + below, 236), new(2, Silver, 248 + below, 186), new(3, Bronze, 226 + below, 186)];
        var stage = Group(PopupWidth - 24, Height + below, _places[2].SceneObject.Bottom(0, 308), _places[1].SceneObject.Bottom(0, -308), _places[0].SceneObject.Bottom(0)).With(this);
        if (below == 0)
            stage.Add(new Mask { Radius = 60 });
    }

    /// <param name="prizeOf">What a rank wins.</param>
    public void Show(Func<int, GenericRewardsData?> prizeOf)
    {
        foreach (var (index, place) in _places.Index())
            place.Show(prizeOf(index + 1));
    }

    private sealed class Place : Component
    {
        private readonly RewardsHolderView _prize;
        private readonly LocalizedText _coins;
        private readonly SceneObject _sum;

        public Place(int rank, Look look, float height, float pictureSize)
        {
            _prize = new RewardsHolderView { PictureSize = pictureSize, _hideText = true, _hideInfoIcon = true };
            Group(StepWidth, height + pictureSize,
                PodiumStep(look, StepWidth, height).Bottom(0), GroundShadow(pictureSize * 1.1f).Bottom(height - 38),
                Group(StepWidth, pictureSize, _prize.At(0, 0)).Bottom(height - 30),
                Label($"{rank}", Number.On(look).At(92), 200).Bottom(height - 164),
                _sum = Row(8, Icon("coin", Coin), _coins = Hugging(Label("", Number.On(look).At(64), 0), 190)).Bottom(height - 154 - Coin))
                .With(this);
        }

        public void Show(GenericRewardsData? prize)
        {
            _prize.SetRewards(prize, default);
            var coins = prize == null ? 0 : RewardsUtil.GetCoinsAmount(prize);
            _sum.Active = coins > 0;
            _coins.SetNonLocalizedText(coins.ToLocalizedIntFormatNumber("N0"));
        }
    }
}
