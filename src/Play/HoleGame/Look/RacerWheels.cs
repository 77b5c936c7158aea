/*
 * Gives a vehicle four turning wheels and hands them to its holder component, the back pair as
 * drive wheels and the front pair as steering wheels. The wheels share one mesh, which is built
 * and registered with the board when the first wheel needs it.
 */
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Items;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Wheels that turn, over the ones that the racer is drawn with.</summary>
internal static class RacerWheels
{
    /// <summary>
    /// Apart from Scale, these are measures before scaling. An axle is 0.16 * 1.5 = 0.24 up, which
    /// is also the scaled radius, so the wheels touch the height of the vehicle's origin.
    /// </summary>
    public const float Scale = 1.5f, Radius = 0.16f, Width = 0.15f, Front = 0.32f, Back = -0.34f, Side = 0.295f;
    private const string Shape = "racer wheel";

    public static void PutOn(SceneObject vehicle) => vehicle.Add(new HoleGameWheeledVehicleItemHolder
    {
        DriveWheels = [Wheel(vehicle, 1, Back), Wheel(vehicle, -1, Back)],
        SteeringWheels = [Wheel(vehicle, 1, Front), Wheel(vehicle, -1, Front)],
    });

    private static SceneObject Wheel(SceneObject vehicle, int side, float z)
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        if (!board.HasShape(Shape))
            board.AddShape(Shape, Build(), hasShade: false);
        var wheel = new SceneObject("wheel");
        wheel.Transform.LocalPosition = new Vector3(Side * side, Radius, z) * Scale;
        wheel.Transform.LocalScale = new Vector3(Scale);
        vehicle.Add(wheel.With(new BoardMesh { Shape = Shape, IsAwake = true }));
        return wheel;
    }

    /// <summary>Light treads and hubs: a plain black wheel wouldn't be seen to turn.</summary>
    private static MeshData Build()
    {
        var (rubber, tread, hub) =
            (new Paint(Engine.Color.Hex("2A2340"), 0.6f), new Paint(Engine.Color.Hex("6A6488"), 0.4f), new Paint(Engine.Color.White, 0.5f));
        var builder = new MeshBuilder();
        // The cylinder grows from its base, so once laid on its side it starts at -0.085 and ends
        // at 0.085, centred on the axle.
        builder.At(new Vector3(-Width / 2 - 0.01f, 0, 0), new Vector3(0, 0, -90)).Cylinder(Radius + 0.005f, Width + 0.02f, rubber, 14, 0.03f);
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2);
            // The turn follows the place around the rim, which keeps the thin side of a tread
            // pointing outwards.
            builder.At(new Vector3(0, cos, sin) * Radius, new Vector3(i * 90, 0, 0))
                .RoundedBox(new Vector3(Width * 0.8f, 0.03f, 0.07f), 0.01f, tread, 1);
        }
        foreach (var side in (float[])[-1, 1])
            builder.At(Width / 2 * side, 0, 0).RoundedBox(new Vector3(0.05f, 0.17f, 0.06f), 0.015f, hub, 1);
        return builder.Build();
    }
}
