using Nelvora.Engine.Physics;

namespace Nelvora.Game.HoleGame.Items;

/// <summary>Something that other code asks an item to do. It is done after the next search for visible items.</summary>
public enum ViewCommandType
{
    ActivatePhysics = 0,
    ConsumeStart = 1,
    ConsumeFinish = 2,
    ConsumeManual = 3,
    Shrink = 4,
    SetBlocker = 5,
    SetOnPlatform = 6,
    SetOnConveyorBelt = 7,
    SetOnCarrier = 8,
    ClearFromCarrier = 9,
    SetInFlight = 10,
}

public readonly record struct ViewCommand(ViewCommandType Type, int VirtualIndex, int IntPayload = 0, float FloatPayload = 0)
{
    public bool IsOn => IntPayload == 1;
}

/// <summary>An item is to wake, and may get a push.</summary>
public readonly record struct ActivatePhysicsPayload(
    int VirtualIndex, bool ApplyForce = false, Vector3 InitialForce = default, ForceMode ForceMode = ForceMode.Force);
