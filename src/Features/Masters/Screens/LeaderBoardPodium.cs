/*
 * Builds a stage with three numbered steps and shows the best players of a leaderboard on them.
 * The constructor makes one Place per rank, lays them out and writes the entrance as a scenario;
 * SetPlayers fills the places from a list, and Rise plays the entrance. The two are separate, so
 * rows can change without the entrance being played again. Empty draws the bare steps for a board
 * with nobody on it.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Friends;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>The best three on a stage. They rise from the floor, then the crown falls to the first.</summary>
public sealed class LeaderBoardPodium : Component
{
    public const int Places = 3;

    /// <summary>
    /// Aside is the distance of the side steps from the middle: 305, for steps 302 wide, leaves a
    /// gap of 3 between them.
    /// </summary>
    private const float Width = PopupWidth - 24, StepWidth = 302, Aside = 305, First = 384, Second = 324, Third = 284;

    private readonly Place[] _places;
    /// <summary>
    /// Built once and run again by each Rise, so it opens by hiding what an earlier run left on the
    /// stage.
    /// </summary>
    private readonly ScenarioBase _rise;

    /// <param name="height">The height of the stage.</param>
    /// <param name="hasPrizes">If true, the prize is the largest part of each step, and the score is small.</param>
    public LeaderBoardPodium(float height, bool hasPrizes = false)
    {
        // Prizes need room on the steps.
        var raised = hasPrizes ? 52 : 0;
        // Index 0 has to be the first place: the crown, the laurel and SetPlayers rely on this
        // order. With prizes the heights are 436, 376 and 336 instead of 384, 324 and 284.
        _places =
        [
            new(1, Winner, First + raised, 214, hasPrizes),
            new(2, Silver, Second + raised, 182, hasPrizes),
            new(3, Bronze, Third + raised, 182, hasPrizes),
        ];
        Alike(_places.Select(static place => place.PlayerName));
        var (first, second, third) = (_places[0].SceneObject, _places[1].SceneObject, _places[2].SceneObject);
        var paper = PaperRain(Width, 60);
        var above = Group(0, 0).Top(-40);
        above.Add(paper);
        SceneObject lights = StageLights(Width, height).At(0, 0), sparkles = Twinkles(880, height * 0.5f).Top(height * 0.3f);
        var stage = Group(Width, height, lights, above, sparkles, third.Bottom(0, Aside), second.Bottom(0, -Aside), first.Bottom(0));
        stage.Add(new Mask { Radius = 60 });
        Header(height, stage.At(0, 0)).With(this);
        var (crown, laurel) = (_places[0].Crown, _places[0].Laurel);
        // The third place comes in at once, so it isn't in the opening Hide; the others stay
        // hidden, or they would stand on the stage before their turn. A negative y comes from
        // below, the crown's positive one from above. The paper starts after the crown has come
        // down.
        _rise =
        [
            Hide(first, second, crown, laurel, lights, sparkles), ComeFrom(third, y: -420, seconds: 0.3f),
            Show(second), ComeFrom(second, y: -440, seconds: 0.3f),
            Show(first), ComeFrom(first, y: -560, seconds: 0.35f), Show(lights),
            Meanwhile(Fade(lights, 1, from: 0)), Meanwhile(Pop(laurel)), Show(crown),
            Sound(SoundFxType.GiftSound), ComeFrom(crown, y: 260, seconds: 0.25f), Call(paper.Play), Show(sparkles),
        ];
    }

    /// <summary>The podium before there are players.</summary>
    public static SceneObject Empty(float height) => Header(height, StageLights(Width, height).At(0, 0),
        NumberedStep(3, Bronze, StepWidth, Third).Bottom(0, Aside),
        NumberedStep(2, Silver, StepWidth, Second).Bottom(0, -Aside),
        NumberedStep(1, Winner, StepWidth, First).Bottom(0));

    public void SetPlayers(IReadOnlyList<IBaseLeaderBoardParticipantModel> rows)
    {
        // Places are filled by position in the list, not by Rank, so the rows must come sorted.
        // With two rows, index 2 gives null and the third step shows its number; rows after the
        // third are ignored.
        foreach (var (index, place) in _places.Index())
            place.Show(rows.ElementAtOrDefault(index));
    }

    public void Rise() => _rise.ExecuteSafe();

    private sealed class Place : Component
    {
        private readonly FacebookProfileAvatarView _picture;
        private readonly LocalizedText _score;
        private readonly LocalizedText? _prize;
        private readonly SceneObject _player, _own, _number;
        private readonly SceneObject? _prizes;

        public Place(int rank, Look look, float height, float pictureSize, bool hasPrizes)
        {
            // The picture is about 86% of pictureSize, and the 0.07 added to its position below
            // centres it in that space.
            _picture = new(pictureSize / 1.16f, frame: look);
            // The picture's space begins 22 below the edge of the step, and top is where it ends.
            var (isFirst, top) = (rank == 1, height - 22 + pictureSize);
            var words = Number.On(look).At(hasPrizes ? 46 : 58);
            Crown = Icon("crown", 136).Bottom(top - 34).SceneObject;
            Laurel = Icon("laurel", pictureSize * 1.74f).Bottom(height - pictureSize * 0.47f).SceneObject;
            // Three lines just fit the lowest step: a long name takes two of them, or there is a prize.
            var nameHeight = hasPrizes ? 54 : 110;
            PlayerName = Nickname(words, StepWidth - 50);
            // With prizes the gap between the lines grows with the step: (436 - 270) / 7 is about
            // 24 on the first, (336 - 270) / 7 about 9 on the third.
            var front = Column(hasPrizes ? (height - 270) / 7 : 8,
                Group(
                    StepWidth - 24, nameHeight, _own = Card(Pink, StepWidth - 24, MathF.Max(nameHeight, 68)).At(0, 0),
                    (hasPrizes ? PlayerName : Folding(PlayerName, nameHeight)).At(0, 2)),
                Row(8, Icon("star", hasPrizes ? 48 : 60), _score = Hugging(Label("", words, 0), 196)));
            if (hasPrizes)
                front.Add(_prizes = Row(8, Icon("coin", 88), _prize = Hugging(Label("", Number.On(look).At(76), 0), 164)));
            _player = Group(StepWidth, top + 110,
                Laurel, _picture.Bottom(height - 22 + pictureSize * 0.07f), Crown,
                Tag($"{rank}", 86, isFirst ? Pink : Violet, 68).Whole.Bottom(height - 60),
                Group(StepWidth, height, front.At(0, -FrontDown)).Bottom(0));
            // The group above takes a crown and a laurel for each rank, so the lower places switch
            // theirs off here.
            if (!isFirst)
            {
                Crown.Active = false;
                Laurel.Active = false;
            }
            Group(
                StepWidth, top + 110,
                PodiumStep(look, StepWidth, height, _number = StepNumber(rank, look, StepWidth, height)).Bottom(0), _player.Bottom(0)).With(this);
        }

        public LocalizedText PlayerName { get; }
        public SceneObject Crown { get; }
        public SceneObject Laurel { get; }

        public void Show(IBaseLeaderBoardParticipantModel? player)
        {
            // The player and the bare number take turns on the step. An empty place returns early
            // and keeps its old texts and picture, out of sight while _player is inactive.
            _player.Active = player != null;
            _number.Active = player == null;
            if (player == null)
                return;
            _picture.Avatar.Initialize(player.IconType, player.SocialAvatarUrl, player.FrameIndex);
            _picture.InitFacebookBadge((player as FriendsLeaderBoardParticipantModel)?.RelationType);
            player.ShowNameIn(PlayerName);
            _own.Active = player.IsPlayer;
            _score.SetNonLocalizedText(player.TotalScore.ToLocalizedIntFormatNumber("N0"));
            if (_prizes == null)
                return;
            var coins = NelvoMasterLeaderBoardPlayerCardView.CoinsOf(player);
            _prizes.Active = coins > 0;
            _prize!.SetNonLocalizedText(coins.ToLocalizedIntFormatNumber("N0"));
        }
    }
}
