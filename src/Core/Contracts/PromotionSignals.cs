using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Scenes;

namespace Quillfen.Nelvora.Promotions.Runtime;

public sealed record PromotionConsumedPayload(string PromotionId);

/// <summary>The player has taken all that a promotion had to offer.</summary>
public sealed class PromotionConsumedSignal : Signal<PromotionConsumedPayload>;

/// <summary>Carries the popup of a promotion that is visible now.</summary>
public sealed class PromotionViewInitializedSignal : Signal<SceneObject>;

public sealed class UpdatePlayButtonUISignal : Signal;

/// <summary>Carries the state that the popup leads to. The game itself has no listener for it.</summary>
public sealed class PreBoosterPopUpOpenedSignal : Signal<GameState>;
