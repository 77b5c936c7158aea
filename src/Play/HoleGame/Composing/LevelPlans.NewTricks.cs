namespace Nelvora.Game.HoleGame.Composing;

public static partial class LevelPlans
{
    private static readonly LevelPlan[] NewTricks =
    [
        new("Leap day", "grass",
            "cherry candy pear mushroom duck donut cupcake flower ball gift bush cake teddy",
            "cherry cupcake flower frog", """
             2342
            12f131
            111 12
            10f0121
             00@1f0
             10001
              000
            """) { Pressure = 1.1f },
        new("The ferry", "sand",
            "banana soda orange coin icecream duck watermelon ball cone gift barrel teddy castle parasol boat",
            "banana icecream castle barrel", """
             34532
             23432
             12321



             11211
            100@01
             00100
              0100
            """)
        {
            Over = """



              pp
              pp
              PP
            """,
            Pressure = 1.1f,
        },
        new("Sweet factory", "plaza",
            "candy lollipop coin mug donut cupcake shake gift ball rings cake crate chest",
            "candy donut gift cake", """
             23432
            122132.
            1121211
            .010101
             GG@00
             GG100
              000
            """)
        {
            Over = """

            .>>>>>
            ......
            .<<<<<
            """,
            Pressure = 1.15f,
        },
        new("Cannon cove", "sand",
            "orange coin soda banana pin duck watermelon cone ball crate barrel teddy castle chest boat",
            "orange pin cone castle", """
             34543
            2 3n32
            1212321
            11 2101
             01n010
             00@01
              000
              000
            """) { Pressure = 1.15f },
        new("Strange drinks", "grass",
            "mug mushroom cherry candy shake burger donut cactus flower gift cake bush barrel tree",
            "mushroom burger cactus cake", """
             23432
            12q3212
             211h11
            10110101
             g0@000
              0101
              000
            """) { Pressure = 1.2f },
        new("Market carts", "plaza",
            "apple orange pear coin watermelon burger pin gift cone crate barrel teddy chest tree car",
            "apple watermelon barrel cart", """
             345343
             23c321
            12132c1
            1c11110
             GG@100
             GG000
              010
            """) { Pressure = 1.2f },
        new("Race track", "plaza",
            "coin soda mug candy block pin duck cone ball rings crate barrel teddy chest car van",
            "soda block cone car", """
             345463
            23z3532
            1212z32
            1b 1121
            10z1011
             00010b
             10@00
              000
            """) { Pressure = 1.25f },
        new("Merry-go-round", "plaza",
            "lollipop candy coin cherry icecream donut shake gift ball rings teddy cake parasol chest tent",
            "lollipop icecream gift parasol", """
              34643
             233332
            1212121
            1111111
            1010101
            1000001
             00@00
              000
            """)
        {
            Over = """


            .ooooo.
            .o...o.
            .o...o.
            .ooooo.
            """,
            Pressure = 1.05f,
        },
        new("Beetles and tops", "grass",
            "strawberry mushroom apple pear duck watermelon cupcake gift flower cactus bush teddy tree parasol house",
            "strawberry duck gift ladybird", """
             34774
            23l7732
            12t3321
            1 11l21
            10t0101
             GG@011
             GG000
              010
            """) { Pressure = 1.15f },
        new("The great fair", "plaza",
            "candy lollipop coin mug donut icecream pin gift ball rings cake teddy crate parasol chest car tent van fountain house carousel",
            "cake tent carousel", """
              456654
             34788743
             34588543
            2334334332
            1223223221
             1112 2111
             10101 101
              GG@0010
              GG10100
               01000
            """) { Pressure = 1.1f },
    ];
}
