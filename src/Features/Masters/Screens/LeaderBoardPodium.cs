using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Friends;
using Nelvora.Game.Lobby.Players;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>The best three. They rise from the floor, and the crown falls to the first.</summary>
public sealed class LeaderBoardPodium : Component
{
    public const int Places = 3;
    public const float Height = 560;

    private static readonly Look Silver = Look.Of("silver", "DDE6FF", "8EA2DC", "6F83BE", "47548F"), Bronze = Look.Of("bronze", "FFC79A", "E0793C", "B35A24", "7A3510");

    private readonly Place[] _places = [new(1, Orange, 254, 210), new(2, Silver, 216, 180), new(3, Bronze, 186, 180)];
    private readonly ScenarioBase _rise;

    public LeaderBoardPodium()
    {
        var (first, second, third) = (_places[0].SceneObject, _places[1].SceneObject, _places[2].SceneObject);
        SceneObject crown = Icon("crown", 104).Top(2), sparkles = Twinkles(900, 330).Top(30);
        var stage = Group(PopupWidth - 24, Height - 12, sparkles, third.Bottom(0, 306), second.Bottom(0, -306), first.Bottom(0), crown);
        stage.Add(new Mask { Radius = 60 });
        Header(Height - 12, stage.Top(0)).With(this);
        _rise =
        [
            Hide(first, second, crown, sparkles), ComeFrom(third, y: -420, seconds: 0.3f), Show(second), ComeFrom(second, y: -440, seconds: 0.3f),
            Show(first), ComeFrom(first, y: -500, seconds: 0.35f), Show(crown), ComeFrom(crown, y: 200, seconds: 0.25f), Show(sparkles),
        ];
    }

    public void SetPlayers(IReadOnlyList<IBaseLeaderBoardParticipantModel> rows)
    {
        foreach (var (index, place) in _places.Index())
            place.Show(rows.ElementAtOrDefault(index));
    }

    public void Rise() => _rise.ExecuteSafe();

    private sealed class Place : Component
    {
        private readonly AvatarDisplayer _picture;
        private readonly LocalizedText _name, _score;
        private readonly SceneObject _player;

        public Place(int rank, Look look, float height, float pictureSize)
        {
            _picture = new(pictureSize);
            Group(290, height + pictureSize + 40,
                Card(look, 290, height + 60).Bottom(-60),
                _player = Group(290, height + pictureSize + 40,
                    _picture.Bottom(height + 22),
                    Tag($"{rank}", 80, rank == 1 ? Pink : Violet, 62).Whole.Bottom(height - 8),
                    (_name = Label("", Number.On(look), 260)).Bottom(height - 84),
                    Row(8, Icon("star", 44), _score = Hugging(Label("", Number.On(look), 0), 180)).Bottom(height - 142)))
                .With(this);
        }

        public void Show(IBaseLeaderBoardParticipantModel? player)
        {
            _player.Active = player != null;
            if (player == null)
                return;
            _picture.Initialize(player.IconType, player.SocialAvatarUrl, player.FrameIndex);
            player.ShowNameIn(_name);
            _score.SetNonLocalizedText(player.TotalScore.ToLocalizedIntFormatNumber("N0"));
        }
    }
}
