using Modules.Booster.Scripts;
using Nelvora.Core.Signals;

namespace Nelvora.Game.Boosters;

public sealed class BoosterTutorialPopupOpenedSignal : Signal;
public sealed class BoosterTutorialButtonClickedSignal : Signal<BoosterType>;

/// <summary>Buttons of boosters show their amounts and prices anew.</summary>
public sealed class UpdateBoosterButtonUISignal : Signal;
