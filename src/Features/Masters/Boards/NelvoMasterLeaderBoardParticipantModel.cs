/*
 * Holds one row of a table. The second constructor copies a player of the backend's answer through
 * the first one and then adds the avatar's address. Neither takes over the backend's Rank, so Rank
 * and CoinReward stay 0 until other code sets them.
 */
using Nelvora.Game.Friends;

namespace Nelvora.Features.Masters.Boards;

/// <summary>One row of the masters' tables, or of their league.</summary>
public sealed class NelvoMasterLeaderBoardParticipantModel : IBaseLeaderBoardParticipantModel
{
    public NelvoMasterLeaderBoardParticipantModel(string? name, int totalScore, bool isPlayer, int iconType, int frameIndex) =>
        (Name, TotalScore, IsPlayer, IconType, FrameIndex) = (name, totalScore, isPlayer, iconType, frameIndex);

    public NelvoMasterLeaderBoardParticipantModel(NelvoMastersPlayerData player, bool isPlayer)
        : this(player.Nickname, player.TotalScore, isPlayer, player.IconType, player.FrameIndex) => SocialAvatarUrl = player.AvatarUrl;

    public int Rank { get; set; }
    public string? Name { get; set; }
    public int TotalScore { get; set; }
    public int IconType { get; set; }
    public bool IsPlayer { get; set; }
    public int FrameIndex { get; set; }
    public string? SocialAvatarUrl { get; set; }

    /// <summary>Promised for this place of the league.</summary>
    public int CoinReward { get; set; }
}
