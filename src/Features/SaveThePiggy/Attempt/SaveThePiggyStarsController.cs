/*
 * Keeps the stage state's star count in step with the line's length, from StartStage until
 * DeinitializeStage stops listening.
 */
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;

/// <summary>The shorter the line, the more stars.</summary>
public sealed class SaveThePiggyStarsController : ISaveThePiggyStageController
{
    private SaveThePiggyStageState? _stageState;

    public void StartStage(ISaveThePiggyGameController gameController, SaveThePiggyStageState stageState)
    {
        _stageState = stageState;
        stageState.Stars.Value = 3;
        stageState.CurrentLineLength.OnValueChanged += OnLineLengthChanged;
    }

    public void DeinitializeStage()
    {
        if (_stageState != null)
            _stageState.CurrentLineLength.OnValueChanged -= OnLineLengthChanged;
        _stageState = null;
    }

    /// <summary>
    /// Both limits are inclusive and the result is never below 1: with thresholds of 10 and 15, a
    /// length of 10 gives 3, 15 gives 2 and 15.1 gives 1.
    /// </summary>
    public static int CalculateStars(SaveThePiggyStageState stageState, float length) =>
        length <= stageState.ThreeStarsThreshold ? 3 : length <= stageState.TwoStarsThreshold ? 2 : 1;

    private void OnLineLengthChanged(float length) => _stageState!.Stars.Value = CalculateStars(_stageState, length);
}
