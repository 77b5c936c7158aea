using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Scenes;

namespace Quillfen.Nelvora.Promotions.Runtime;

public sealed record PromotionConsumedPayload(string PromotionId);

/// <summary>The player has taken all that a promotion had to offer.</summary>
public sealed class PromotionConsumedSignal : Signal<PromotionConsumedPayload>;

/// <summary>With the popup of a promotion that can be seen now.</summary>
public sealed class PromotionViewInitializedSignal : Signal<SceneObject>;

public sealed class UpdatePlayButtonUISignal : Signal;

/// <summary>With the state that the popup leads to. Nobody in the game hears it.</summary>
public sealed class PreBoosterPopUpOpenedSignal : Signal<GameState>;
