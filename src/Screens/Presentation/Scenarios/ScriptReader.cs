/*
 * Turns the JSON text of one stored step into a command object. The text names its class in a type
 * tag, and Json.NET asks KnownNames to resolve each such tag. That binder looks only in a
 * dictionary built from the list of steps and the generic types of their public fields, and throws
 * for a name it doesn't find. A new step class must therefore join the list before a script can
 * use it, and renaming a listed class breaks stored scripts that name it.
 */
using System.Text.RegularExpressions;
using Common.ScenarioEditor.ScenarioActions;
using Common.ScenarioEditor.ScenarioActions.Common.ScenarioEditor.ScenarioActions;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Presentation.Scenarios;

/// <summary>Reads the steps of stored scripts. A script can name the classes of this list and no others.</summary>
internal static partial class ScriptReader
{
    /// <summary>
    /// Must stay above Settings: static fields are initialised in textual order, and creating
    /// KnownNames there already reads this list.
    /// </summary>
    private static readonly Type[] Steps =
    [
        typeof(AsyncCommand), typeof(CallMethod), typeof(DelayCommand), typeof(PlayAnotherScenario), typeof(EngineEventAction),
        typeof(SetSceneObjectActiveCommand), typeof(SetComponentEnabledCommand), typeof(UpdatePositionCommand), typeof(UpdateTextComponentCommand),
        typeof(FreezePositionCommand), typeof(TweenMoveCommand), typeof(TweenPathCommand),
        typeof(PlayAnimator), typeof(PlayLegacyAnimationCommand), typeof(PlaySkeletonAnimation), typeof(PlaySpriteSkeletonAnimation),
        typeof(EmitParticlesCommand), typeof(StopParticlesCommand), typeof(PlaySoundCommand), typeof(StopSoundCommand), typeof(HapticFeedbackCommand),
    ];

    private static readonly JsonSerializerSettings Settings =
        new() { TypeNameHandling = TypeNameHandling.Auto, SerializationBinder = new KnownNames() };

    public static BaseCommand Read(string text) =>
        JsonConvert.DeserializeObject<BaseCommand>(text, Settings) ?? throw new JsonSerializationException("a script has an empty step");

    private sealed partial class KnownNames : ISerializationBinder
    {
        /// <summary>The steps, and what their fields hold: a field may carry its own tag.</summary>
        private readonly Dictionary<string, Type> _known = Steps
            .Concat(
                Steps.SelectMany(static step => step.GetFields()).Select(static field => field.FieldType).Where(static type => type.IsGenericType))
            .Distinct()
            .ToDictionary(static type => type.ToString());

        /// <summary>
        /// The keys come from Type.ToString, which writes a type argument without its assembly. So
        /// a stored ending like [[Part, Module]] is cut to [Part] before the lookup. The pattern
        /// fits a single argument only, and assemblyName plays no part.
        /// </summary>
        public Type BindToType(string? assemblyName, string typeName) =>
            _known.GetValueOrDefault(ArgumentWithModule().Replace(typeName, "[$1]"))
            ?? throw new JsonSerializationException($"a script can't name \"{typeName}\"");

        public void BindToName(Type serializedType, out string? assemblyName, out string? typeName) =>
            throw new NotSupportedException("scripts are only read");

        [GeneratedRegex(@"\[\[([^,\]]+)[^\]]*\]\]")]
        private static partial Regex ArgumentWithModule();
    }
}
