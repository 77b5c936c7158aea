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
    public const float Height = 430;

    private static readonly Look Silver = Look.Of("silver", "FFFFFF", "C6D2EE", "8EA2DC", "47548F"), Bronze = Look.Of("bronze", "FFC793", "DE8140", "B35A24", "7A3510");

    private readonly Place[] _places = [new(1, Orange, 216, 196), new(2, Silver, 186, 156), new(3, Bronze, 170, 150)];

    public PrizePodium()
    {
        var stage = Group(PopupWidth - 60, Height, _places[2].SceneObject.Bottom(0, 310), _places[1].SceneObject.Bottom(0, -310), _places[0].SceneObject.Bottom(0)).With(this);
        stage.Add(new Mask { Radius = 60 });
    }

    public void Show(LeaderboardEntryData? board)
    {
        foreach (var (index, place) in _places.Index())
            place.Show(board?.GetRoundRewardsForRank(index + 1));
    }

    private sealed class Place : Component
    {
        private readonly RewardsHolderView _prize;
        private readonly LocalizedText _coins;
        private readonly SceneObject _sum;

        public Place(int rank, Look look, float height, float pictureSize)
        {
            _prize = new RewardsHolderView { PictureSize = pictureSize, _hideText = true, _hideInfoIcon = true };
            Group(310, height + pictureSize + 20,
                Card(look, 310, height + 60).Bottom(-60),
                Group(310, pictureSize, _prize.At(0, 0)).Bottom(height - 6),
                Label($"{rank}", Number.On(look).At(84), 200).Bottom(height - 100),
                _sum = Row(8, Icon("coin", 46), _coins = Hugging(Label("", Number.On(look).At(48), 0), 190)).Bottom(height - 150))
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
