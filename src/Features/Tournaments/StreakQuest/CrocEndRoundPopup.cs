/*
 * Celebrates the winners and, on a tap, claims the player's reward through signals. The
 * constructor builds all variants of the texts and all faces at once, and Display later switches
 * on those that fit the number of winners. Initialize must come first, since Display and
 * TapToContinue read the Data it stores. Display takes the other winners from the leaderboard, and
 * derives the figures, the faces, the sentences and the player's share from that one list.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The player has reached the top, and shares the prize with all others who have.</summary>
public sealed class CrocEndRoundPopup : TournamentEndRoundPopup
{
    private const float FaceSize = 110;

    private readonly PlayerFigure playerAvatar = new(420, stance: Stance.Cheering);
    private readonly PlayerFigure[] _neighbours = [new(270, stance: Stance.Clapping), new(270, stance: Stance.Triumphant)];
    private readonly AvatarDisplayer _own = new(FaceSize);
    private readonly AvatarDisplayer[] otherWinnersAvatars = [.. Enumerable.Range(0, 6).Select(static _ => new AvatarDisplayer(FaceSize))];
    /// <summary>
    /// These two and multiWinnersText lie on the same spot, so just one may show at a time. Choose
    /// sees to that.
    /// </summary>
    private readonly LocalizedText singleWinnerText = Label("You alone have reached the top!", LargeInk, 860, lines: 2),
        twoWinnersText = Label("You share it with one more player", LargeInk, 860, lines: 2);
    private readonly LocalizedText multiWinnersText = Label("You share it with {0} others", LargeInk, 860, lines: 2),
        oneOtherPlayerText = Label("and one more", Ink, 860),
        multiOtherPlayersText = Label("and {0} more", Ink, 860);
    private readonly LocalizedText playerFinalPrizeText = Hugging(Label("", Number.At(230), 0), 720),
        wholePrizeText = Hugging(Label("", LargeInk.At(76), 0), 400);

    [Template("QuestEndRound")]
    public CrocEndRoundPopup()
    {
        SceneObject sky, share, ribbon = FeastTitle("Your share", EventLooks.Beanstalk).Whole;
        Screen(
            sky = BeanstalkLand.Sky(), BeanstalkLand.Above(leaf: -170, scale: 1.4f), Confetti(),
            Moment(ribbon, close: null,
                Standing(_neighbours[0], -320, -176), Standing(_neighbours[1], 320, -176),
                Standing(playerAvatar, 0, -200), Twinkles(1000, 600).At(0, 300),
                share = Group(1000, 260, Row(24, Icon("coin", 240), playerFinalPrizeText).At(0, 0)).At(0, 630),
                Panel(PopupWidth, 500,
                    Row(14, Icon("coin", 88), wholePrizeText).Top(34),
                    Group(860, 130, singleWinnerText.At(0, 0), twoWinnersText.At(0, 0), multiWinnersText.At(0, 0)).Top(118),
                    Row(14, [_own.SceneObject.Add(YouTag(46).Top(-50)), .. otherWinnersAvatars.Select(static other => other.SceneObject)]).Top(268),
                    Group(860, 60, oneOtherPlayerText.At(0, 0), multiOtherPlayersText.At(0, 0)).Top(406)).Bottom(FeastButton + 220),
                Button("Claim", TapToContinue).Bottom(FeastButton)))
            .With(this);
        _showScenario = [.. Unveil(sky, ribbon, share)];
        _hideScenario = [Sink(SceneObject)];
    }

    public override void Initialize(TournamentEndRoundPopupViewData data)
    {
        Data = data;
        ReportTrigger(TournamentAnalyticTriggerType.EndPopupAppeared, data.Source);
    }

    public override void Display(string source)
    {
        playerAvatar.Show(Data.UserAvatarId, Data.SocialAvatarUrl, Data.UserFrameIndex);
        // A missing leaderboard state counts as no other winners, so the player is shown as the
        // only one.
        List<LeaderboardUserStateData> others =
            [.. (Data.LeaderboardState?.UsersStates ?? []).Where(user => user.IsWinner && user.LeaderboardUserId != Data.UserHashId)];
        _own.Initialize(Data.UserAvatarId, Data.SocialAvatarUrl, Data.UserFrameIndex);
        // The figures beside the player and the row of faces both read the list from its start, so
        // the first two winners appear in both.
        foreach (var (index, neighbour) in _neighbours.Index())
        {
            // Also hides the shadow.
            neighbour.SceneObject.Parent!.Active = index < others.Count;
            if (index < others.Count)
                neighbour.Show(others[index].ProfilePicture, others[index].AvatarUrl, others[index].FrameIndex);
        }
        foreach (var (index, face) in otherWinnersAvatars.Index())
        {
            face.SceneObject.Active = index < others.Count;
            if (index < others.Count)
                face.Initialize(others[index].ProfilePicture, others[index].AvatarUrl, others[index].FrameIndex);
        }
        // A missing reward counts as a prize of 0.
        var prize = Data.RoundRewards?.Rewards.FirstOrDefault()?.Amount ?? 0;
        wholePrizeText.SetNonLocalizedText(prize.ToLocalizedIntFormatNumber("N0"));
        // Negative when there are fewer winners than faces. With 9 others, 6 faces show and the
        // text speaks of 3 more; with 4 it is -2, and neither text shows.
        var hidden = others.Count - otherWinnersAvatars.Length;
        Choose(others.Count, singleWinnerText, twoWinnersText, multiWinnersText, others.Count);
        Choose(hidden, none: null, oneOtherPlayerText, multiOtherPlayersText, hidden);
        // The list leaves the player out, so one is added: with 3 others, the prize is shared by
        // 4.
        playerFinalPrizeText.SetNonLocalizedText(TournamentPrizes.Share(prize, others.Count + 1).ToLocalizedIntFormatNumber("N0"));
    }

    public void TapToContinue()
    {
        // Answer decides whether this tap counts. If it returns false, neither signal is sent and
        // nothing is claimed.
        if (!Answer(Data.Source))
            return;
        SignalBus.Get<TournamentLeaderboardClaimReward>().Invoke(Data.ViewData.Id, "end_popup");
        SignalBus.Get<TournamentRoundRewardsClaimedSignal>().Invoke(Data.ViewData.Id);
    }

    /// <summary>
    /// Switches on the text for zero or less, for one, or for more, and switches off the rest. If
    /// none is null, nothing shows below one. The plural text is filled even while hidden, and is
    /// given its own key again, so that only the number in it changes.
    /// </summary>
    private static void Choose(int count, LocalizedText? none, LocalizedText one, LocalizedText many, int shown)
    {
        none?.SceneObject.Active = count <= 0;
        one.SceneObject.Active = count == 1;
        many.SceneObject.Active = count > 1;
        many.SetLocalization(many.LocalizedKey, many.LocalizedKey, shown);
    }
}
