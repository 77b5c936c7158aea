/*
 * Waits for its delay and then asks VibrationManager for the one vibration that matches the stored
 * type.
 */
using Nelvora.Game.GameLoop;
using Quillfen.ScenarioEditor;

namespace Common.ScenarioEditor.ScenarioActions;

/// <summary>The numbers are those of the stored scripts.</summary>
public enum HapticFeedbackType { Light, Soft, Intermediate, Hard, Rigid }

public sealed class HapticFeedbackCommand : BaseCommand
{
    public HapticFeedbackType _hapticFeedbackType;
    public float _delay;

    public override bool SkipDuringWarmup => true;

    public override async Task Execute()
    {
        // The delay belongs to the step's task, so a run that waits for this step is held by it
        // too.
        await Pause(_delay);
        // A stored number outside the enum, such as 7, matches no case, and the step ends without
        // a vibration.
        switch (_hapticFeedbackType)
        {
            case HapticFeedbackType.Light: VibrationManager.VibrateLight(); break;
            case HapticFeedbackType.Soft: VibrationManager.VibrateSoft(); break;
            case HapticFeedbackType.Intermediate: VibrationManager.VibrateIntermediate(); break;
            case HapticFeedbackType.Hard: VibrationManager.VibrateHard(); break;
            case HapticFeedbackType.Rigid: VibrationManager.VibrateRigid(); break;
        }
    }
}
