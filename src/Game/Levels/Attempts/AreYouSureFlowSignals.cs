namespace Quillfen.Nelvora.AreYouSureV2.Runtime.Modules.AreYouSureV2.Runtime.Signals;

/// <summary>The player is asked whether to give the level up.</summary>
public sealed class AreYouSureV2FlowStartedSignal : Signal;
public sealed class AreYouSureV2PopupClosedSignal : Signal;

/// <summary>The same question as older versions of the game ask it.</summary>
public sealed class AreYouSureV1PopupOpenedSignal : Signal;
public sealed class AreYouSureV1PopupClosedSignal : Signal;
