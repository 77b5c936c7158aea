namespace Nelvora.Game.HoleGame.Composing;

public static partial class LevelPlans
{
    /// <summary>Who plays for the first time looks around.</summary>
    private const float Beginners = 0.88f;

    private static readonly LevelPlan[] FirstSteps =
    [
        new("Picnic", "grass",
            "strawberry apple cherry orange banana donut cupcake duck burger gift",
            "strawberry apple orange", """
             1
            101
            100
            0@0
            0000
            000
            """) { Format = 1, Pressure = Beginners },
        new("Sweet garden", "grass",
            "candy lollipop cherry mushroom cupcake icecream donut shake gift ball",
            "candy cupcake gift", """
            121
            101
            01@0
             000
            GG00
            GG0
            """) { Format = 1, Pressure = Beginners },
        new("Toy box", "plaza",
            "coin candy mushroom lollipop block duck pin ball rings gift teddy",
            "coin block duck rings", """
              12
             2012
            1 101
            10@0
            0000
            1000
             01
            """) { Format = 1 },
        new("Beach day", "sand",
            "orange soda banana mug icecream watermelon duck ball cone barrel teddy",
            "orange icecream watermelon ball", """
             2312
            22011
            1100
             0@GG
             00GG
            100 1
             00
            """) { Pressure = Beginners },
        new("Behind the hedge", "grass",
            "apple mushroom pear strawberry watermelon duck burger flower cactus gift bush crate",
            "apple watermelon flower bush", """
             232
            12321
            12121
             111
             0@0
            00100
            01000
             000
            """)
        {
            Over = """


            .....
             AAA
            """,
            Locks = "A 12 apple",
            Pressure = Beginners,
        },
        new("Mind the bombs", "plaza",
            "coin soda mug cherry pin block burger cone gift ball crate barrel",
            "coin pin cone crate", """
             1321
            123b2
            1b211
             1@10
            00000
            0100b
             001
            """) { Pressure = Beginners },
        new("Frozen pond", "grass",
            "candy cherry mug coin duck shake icecream gift cactus ball teddy cake",
            "duck shake gift", """
              232
             12112
            1211121
            1110101
             0010100
              00@0
             01010
              000
            """)
        {
            Over = """


            ..iii
            .iiii
              iii
            """,
            Pressure = 1.05f,
        },
        new("Piggy party", "plaza",
            "coin coin_m candy lollipop cherry donut cupcake gift ball teddy cake",
            "", """
             0202
            0y1y10
            21GGy1
            0yGG10
             0@02
              00
            """) { IsBonus = true },
        new("Buried treasure", "sand",
            "coin banana orange soda duck watermelon pin ball cone barrel crate teddy castle",
            "coin duck ball barrel", """
              323
             2.132
            12 2123
            1110 11
             01@1000
             0000100
              0100
            """)
        {
            Over = """

             .C
            """,
            Locks = "C 25 coin gives 12 duck 6 gift",
            Pressure = 1.1f,
        },
        new("After the rain", "grass",
            "mushroom strawberry apple pear watermelon duck burger flower cactus gift bush barrel tree",
            "mushroom watermelon cactus bush", """
             3432
            23123
            1221321
             121011
            0GG 100
             GG@01
             010
            """)
        {
            Over = """

            .mm
            .mm...
               .mmm
            """,
            Pressure = 1.1f,
        },
    ];
}
