using Newtonsoft.Json;

namespace Nelvora.Game.Levels.Recovery;

public interface ILevelRecoveryGameStateSerializer
{
    /// <summary>The stored data of each part of the game, by name.</summary>
    Dictionary<string, string> SerializeGameState();
}

/// <summary>Asks every part of the game that has a share in the running level. One that fails is left out.</summary>
public sealed class LevelRecoveryGameStateSerializer : ILevelRecoveryGameStateSerializer
{
    private readonly Dictionary<string, ILevelRecoveryStateCustomData> _participants;
    private readonly ILogger _logger;

    public LevelRecoveryGameStateSerializer(ILevelRecoveryStateCustomData[] participants, ILogger logger)
    {
        _participants = participants.ToDictionary(static participant => participant.LevelRecoveryDomain);
        _logger = logger;
    }

    public Dictionary<string, string> SerializeGameState()
    {
        var state = new Dictionary<string, string>(_participants.Count);
        foreach (var (domain, participant) in _participants)
        {
            try
            {
                if (participant.Serialize() is { } token)
                    state.Add(domain, token.ToString(Formatting.None));
            }
            catch (Exception error)
            {
                _logger.Error($"Failed to serialize level recovery game state for {domain} {error}", LevelRecoveryCons.Tag);
            }
        }
        return state;
    }
}
