/*
 * Answers from PlayerData on each read, keeping no copy itself.
 */
using Data.DataBaseNS;

namespace Modules.NelvoMaster.Scripts.Service;

public sealed class PlayerProgress : IPlayerProgress
{
    public int GetProgress => PlayerData.Progress;
    public int GetRound => PlayerData.Round;
}
