/*
 * Tells whether the level is played against time: the stored flag counts only while the game state
 * is NORMALSEQUENCE, so in another state IsTimeBaseLevelActive is false without the flag being
 * lost.
 */
using Nelvora.Core;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Levels;

public sealed class TimeBaseLevelActivationProvider(IGameStateManager game) : ITimeBaseLevelActivationProvider
{
    private bool _isTimeBaseLevelActive;

    public bool IsTimeBaseLevelActive => _isTimeBaseLevelActive && game.GameState == GameState.NORMALSEQUENCE;
    public bool IsTimeBaseLevelFlowStarted { get; set; }

    public void ActivateTimeBaseLevel() => _isTimeBaseLevelActive = true;
    /// <summary>
    /// Leaves IsTimeBaseLevelFlowStarted as it is; Clear resets both.
    /// </summary>
    public void DeactivateTimeBaseLevel() => _isTimeBaseLevelActive = false;
    public void Clear()
    {
        _isTimeBaseLevelActive = false;
        IsTimeBaseLevelFlowStarted = false;
    }
}
