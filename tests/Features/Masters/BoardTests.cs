/*
 * Checks two things against a backend in the same process: how the master controller orders and
 * looks up leaderboard rows, and what the social service answers to requests. The first test hands
 * rows straight to the controller and reads its leaderboard state, while the second runs the game
 * until each request's task has ended.
 */
using Modules.LiveEvent.Scripts;
using Nelvora.Features.Masters.Boards;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;

namespace Nelvora.Features.Tests.Masters;

/// <summary>Tests the leaderboards, with a backend in the same process.</summary>
public sealed class BoardTests
{
    [Fact]
    public void RowsAreRankedByStars_EqualOnesStayInOrder_AndTheOwnOneIsFoundByItsHash()
    {
        using var events = new EventGame();
        var (masters, user) = (events.Get<NelvoMasterController>(), events.Get<IUserInfo>());
        // Stars of 5, 7, 7, 5 and 9 must come out as 9, 7, 7, 5 and 5. Both pairs of equals keep
        // the order passed here, and a gets rank 4 although it came with 9. The row with the
        // hashed user id becomes You, while the one with the plain id keeps its name.
        masters.UpdateWorld([Player("a", 5, rank: 9), Player(user.UserId, 7), Player("b", 7), Player(user.UserIdHash, 5), Player("c", 9)]);
        var rows = masters.LeaderboardState.WorldPlayers;
        Assert.Equal(["1 c", $"2 {user.UserId}", "3 b", "4 a", "5 You"], rows.Select(static row => $"{row.Rank} {row.Name}"));
        Assert.True(masters.LeaderboardState.TryGetPlayerInWorld(out var own) && own!.Rank == 5);
        events.Get<IPlayerCredentialsService>().UpdateCredentials("Mimi", 3);
        // The rows were read before the credentials changed and must show the new name all the
        // same.
        Assert.Equal(("Mimi", 3), (rows[4].Name, rows[4].IconType));
        masters.UpdateWorld([]);
        Assert.False(masters.HasWorldPlayers);
    }

    [Fact]
    public void RefusalsOfTheBackendAreInTheAnswer()
    {
        using var events = new EventGame();
        var social = events.Get<NelvoMasterSocialService>();
        var cleared = Complete(social.ClearCorruptedNelvoMasterDataAsync());
        Assert.True(cleared.IsSuccessful);
        var joined = Complete(social.JoinNelvoMastersAsync());
        Assert.Equal((false, ErrorType.Other), (joined.IsSuccessful, joined.ErrorType));
        var recreated = Complete(social.RecreateNelvoMasters("1 5"));
        Assert.Equal((false, "Arguments failed"), (recreated.IsSuccessful, recreated.ErrorInfo));

        T Complete<T>(Task<T> work)
        {
            // Waiting first means that GetResult doesn't block, and that a failed task throws its
            // own exception.
            events.Until(() => work.IsCompleted);
            return work.GetAwaiter().GetResult();
        }
    }

    private static NelvoMastersPlayerData Player(string id, int stars, int rank = 1) =>
        new() { HashUserId = id, Nickname = id, TotalScore = stars, Rank = rank };
}
