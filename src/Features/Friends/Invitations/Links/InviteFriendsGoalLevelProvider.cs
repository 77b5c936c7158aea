using Modules.Level.Scripts;
using Nelvora.Core.Foundation;
using Newtonsoft.Json.Linq;

namespace Modules.InviteFriends;

/// <summary>For an invited player: adds to each win the level that counts for the friend.</summary>
public sealed class InviteFriendsGoalLevelProvider : ILevelWinPayloadGenerator
{
    private int? _goalLevel;

    /// <summary>Sets the level, unless it is already set.</summary>
    public void SetGoalLevel(int level) => _goalLevel ??= level;

    public int? GetGoalLevel() => _goalLevel;

    public bool TryGetLevelWinPayload(out LevelWinPayload? payload)
    {
        payload = _goalLevel is { } level ? new LevelWinPayload("invite", new JObject { ["goalLevel"] = level }) : null;
        return payload != null;
    }
}
