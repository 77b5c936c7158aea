/*
 * Holds a further set of level plans for LevelPlans, in the same notation of title, ground, two
 * lists of item names and a drawing with one character to a cell. Plans whose drawing says
 * everything end with the constructor call; the others add a second drawing, Over, whose rows and
 * columns line up with the first. The array is private static data without logic, so it has an
 * effect only through the code of LevelPlans that reads it.
 */
namespace Nelvora.Game.HoleGame.Composing;

public static partial class LevelPlans
{
    /// <summary>
    /// The drawing must stay in step with itself and with Over when a plan is edited. In "The
    /// ferry" three blank lines bring the marks in Over to rows 3 and 4, counted from 0, where the
    /// main drawing is empty. In "Sweet factory" the &gt; marks cover columns 1 to 4 of row 3 and
    /// the main drawing has its dot in column 5; in row 5 the &lt; marks cover the same columns and
    /// the dot is in column 0. Each run thus points at a dot, and moving one means moving the
    /// other. C# does not define the order in which static fields in different declarations of a
    /// partial class are initialised, so another static field must not count on this array being
    /// filled already.
    /// </summary>
    private static readonly LevelPlan[] NewTricks =
    [
        new("Leap day", "grass",
            "pear candy mug duck donut burger ball gift bush teddy tree",
            "cherry cupcake flower frog", """
             343
            23C32
            1f232
            12B2C
            2111f
            1A1B1
            10@01
            f0GG1
            10GGA
            01010
             010
            """),
        new("The ferry", "sand",
            "coin soda pear pin watermelon burger cone ball teddy cake parasol",
            "banana icecream castle barrel", """
            34C43
            2D3D2
            12B21


            1B1A1
            2D121
            A1@1B
            01010
            10A01
             010
            """)
        {
            Over = """



             ppp
             PPP
            """,
        },
        new("Sweet factory", "plaza",
            "coin mug pear duck burger pin ball rings teddy crate chest",
            "candy donut gift cake", """
             3443
            23DD32
            123C21
            12132.
            1B1A12
            .1A1B1
            12C121
            GG101A
            GG@010
            0B01B0
             0101
            """)
        {
            Over = """



            .>>>>.
            ......
            .<<<<
            """,
        },
        new("Cannon cove", "sand",
            "coin banana pear duck watermelon burger ball gift crate teddy chest",
            "soda pin cone castle", """
             343
            34D43
            2n3D2
            23C32
            12B21
            B1n1A
            11C11
            01@01
            0A0B0
            10010
             010
            """),
        new("Strange drinks", "grass",
            "mug coin pear duck donut shake ball gift bush teddy tree",
            "mushroom burger cactus cake", """
             343
            23D43
            3D2C2
            12q21
            2B1h1
            1C112
            A1B1q
            10@01
            0g0A0
            10101
             010
            """),
        new("Market carts", "plaza",
            "banana mug coin duck burger pin cone gift cake teddy parasol car",
            "apple watermelon barrel cart", """
             3453
            34C343
            12c3C2
            2B1c1B
            1112c1
            GGA1B1
            GG@01A
            010101
            10B010
             0101
            """),
        new("Race track", "plaza",
            "candy pear coin duck donut pin ball rings barrel teddy chest tent",
            "soda block cone car", """
             4334
            3D45D3
            2z3C32
            12B2z1
            1b12B2
            C1z111
            1A1b1C
            01@A01
            1B010b
            010101
             0101
            """),
        new("Merry-go-round", "plaza",
            "coin cherry mug donut duck burger ball rings teddy crate tent",
            "lollipop icecream gift parasol", """
             3443
            3D34D3
            23C3C2
            1A1B12
            B1221A
            2C1D1B
            1B1A11
            01@010
            1010B1
            0101A0
             0101
            """)
        {
            Over = """



            oooooo
            o....o
            o....o
            oooooo
            """,
        },
        new("Beetles and tops", "grass",
            "pear coin mug donut burger cupcake ball flower bush teddy tree house",
            "strawberry duck gift ladybird", """
             3473
            24C742
            1l32t1
            12B2C1
            2t12l2
            1B1A11
            A1l1B1
            GG@01A
            GG0101
            010t10
             0101
            """),
        new("The great fair", "plaza",
            "candy coin mug donut duck pin ball gift teddy crate parasol chest car boat van house",
            "cake tent carousel", """
             4554
            45BB54
            4388A4
            A48853
            3A5B43
            234A32
            A24332
            122A21
            212212
            1GG121
            0GG@10
            101010
             0101
            """),
    ];
}
