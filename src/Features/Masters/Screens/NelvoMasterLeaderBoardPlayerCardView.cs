/*
 * Draws one row of a masters' leaderboard: rank, score, name, picture and, if asked for, coins.
 * The constructor decides once whether there is a place for coins; SetData then fills the row and
 * can be called again with another player. CoinsOf is shared with the podium, so both find a prize
 * the same way.
 */
using Nelvora.Features.Masters.Boards;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Friends;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>A player in the masters' leaderboards. In the league, places are worth coins.</summary>
public sealed class NelvoMasterLeaderBoardPlayerCardView : Component, IRow<IBaseLeaderBoardParticipantModel>
{
    private readonly FacebookProfileAvatarView iconDisplayer = new(PlayerRow.PictureSize);
    private readonly SceneObject? collectableContainer;
    private readonly LocalizedText? _coins;
    private readonly PlayerRow _row;

    public NelvoMasterLeaderBoardPlayerCardView(bool hasPrizes = false)
    {
        if (hasPrizes)
            collectableContainer = Row(8, Icon("coin", PlayerRow.PrizeSize), _coins = Hugging(Label("", Ink.At(64), 0), 150));
        _row = new(iconDisplayer.SceneObject, collectableContainer);
        _row.SceneObject.With(this);
    }

    public void SetData(IBaseLeaderBoardParticipantModel row)
    {
        _row.SetRank(row.Rank);
        _row.SetScore(row.TotalScore);
        row.ShowNameIn(_row.PlayerName);
        // Frame indexes 0 and -1 both count as no frame.
        _row.Paint(row.IsPlayer, hasFrame: row.FrameIndex is not (0 or -1));
        iconDisplayer.Avatar.Initialize(row.IconType, row.SocialAvatarUrl, row.FrameIndex);
        iconDisplayer.InitFacebookBadge((row as FriendsLeaderBoardParticipantModel)?.RelationType);
        if (collectableContainer == null)
            return;
        var coins = CoinsOf(row);
        // Set on each call, so a row used again doesn't keep the coins of the player before.
        collectableContainer.Active = coins > 0;
        _coins!.SetNonLocalizedText(coins.ToLocalizedIntFormatNumber("N0"));
    }

    /// <summary>
    /// A row of another kind, such as a friend's, is worth 0, which hides the coins.
    /// </summary>
    internal static int CoinsOf(IBaseLeaderBoardParticipantModel row) =>
        row is NelvoMasterLeaderBoardParticipantModel { CoinReward: var promised } ? promised : 0;
}
