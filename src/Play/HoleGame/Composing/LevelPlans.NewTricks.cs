/*
 * Stores ten boards that bring in special pieces, in a private array filled when the class
 * initialises. Seven of them write the pieces as lower-case letters straight into the map, among
 * the digits, and have no second drawing. The other three, The ferry, Sweet factory and
 * Merry-go-round, keep their maps free of such letters and draw the special part in Over, on
 * matching rows and columns. Moving a piece is thus a change of one string in the first group, but
 * may need both strings in the second.
 */
namespace Nelvora.Game.HoleGame.Composing;

public static partial class LevelPlans
{
    /// <summary>
    /// In Sweet factory, &gt;&gt;&gt;&gt; on the fourth row of Over points at the sixth column and
    /// &lt;&lt;&lt;&lt; on the sixth row at the first; the map has a dot in exactly these two
    /// cells, so a moved run needs its dot moved too. The ring of o in Merry-go-round covers rows
    /// four to seven, which are all six cells wide; on a narrower row it would hang over the edge.
    /// LevelRules throws if a bomb lies less than two cells from the start, or if a thing with a
    /// Power lies less than one cell from a goal item, so keep such pieces apart when editing.
    /// </summary>
    private static readonly LevelPlan[] NewTricks =
    [
        new("Leap day", "grass",
            "pear candy mug duck donut burger ball gift bush teddy tree",
            "cherry cupcake flower frog", """
             343
            C3232
            Bf23C
             2122
            C111f
            10B11
            B0@A1
            f0GGC
            10GG
            AB010
             01A
            """),
        new("The ferry", "sand",
            "coin soda pear pin watermelon burger cone ball teddy cake parasol",
            "banana icecream castle barrel", """
            D4C4D
            23332
            B212B
            2
                1
            01BA1
            2C1D1
            01@11
            A1A10
            10001
             0B0
            """)
        {
            Over = """



            .ppp
            .PPP
            """,
        },
        new("Sweet factory", "plaza",
            "coin mug pear duck burger pin ball rings teddy crate chest",
            "candy donut gift cake", """
             D443
            233D3C
            1C322B
            12132.
             B1A1D
            .10111
            12D1CB
            GG1010
            GG@01A
            0CAB10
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
             3D3
            3D443
            2n3D2
            C323C
             2B21
            11n1A
            11C11
            01@0B
            00A10
            10010
             0C0
            """),
        new("Strange drinks", "grass",
            "mug coin pear duck donut shake ball gift bush teddy tree",
            "mushroom burger cactus cake", """
             D43
            C334D
            3D2C2
            12q2B
            C11h
            12B1D
            A111q
            B0@0C
            0hA00
            10101
             AB0
            """),
        new("Market carts", "plaza",
            "banana mug coin duck burger pin cone gift cake teddy parasol car",
            "apple watermelon barrel cart", """
             3453
            C43C4C
            12c3C2
            211c1B
             B1Cc1
            GG0111
            GG@A10
            010101
            B010BA
             A101
            """),
        new("Race track", "plaza",
            "candy pear coin duck donut pin ball rings barrel teddy chest tent",
            "soda block cone car", """
             4334
            3D4DD3
            Cz3232
            B2A2zB
             b1C12
            C1z111
            10Bb1C
            01@0A1
            B1110b
            010101
             0101
            """),
        new("Merry-go-round", "plaza",
            "coin cherry mug donut duck burger ball rings teddy crate tent",
            "lollipop icecream gift parasol", """
             3D43
            3434D3
            C32322
            1AB11C
            112210
            2C1D11
            11101B
            01@A10
            B0101C
            010100
             A10B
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
            C4274C
            Bl32t1
             2122B
            Ct1Cl2
            1B1011
            A1l11B
            GG@A10
            GG010C
            0C0t10
             A10B
            """),
        new("The great fair", "plaza",
            "candy coin mug donut duck pin ball gift teddy crate parasol chest car boat van house",
            "cake tent carousel", """
             4554
            45BB54
            4388A4
            A48853
            3A5B4
            234A32
            A2b332
            122A21
             12212
            1GG12b
            0GG@10
            101010
             0101
            """),
    ];
}
