namespace Nelvora.Game.HoleGame.Composing;

public static partial class LevelPlans
{
    /// <summary>Snow everywhere, and ice where it is least wanted. Each board has one idea, which its name tells.</summary>
    private static readonly LevelPlan[] DeepWinter =
    [
        // The land is one crystal: out of its middle to six points.
        new("Snow crystal", "snow",
            "coin mitten candy duck ball gift crate teddy", "bauble gingerbread sled fir", """
                #*#
             ## ### ##
             #######*#
              #######
             #*#####*#
            ###*#@#####
             #*#####*#
              #######
             #*#######
             ## ### ##
                #*#
            """),

        // A frozen river runs down the middle: whoever crosses it slides.
        new("Frozen river", "snow",
            "coin bauble candy gingerbread duck snowman ball gift crate boat", "mitten penguin sled fir", """
             ##*####
            #*######
            ####*##*
             #######
            ##*#####
            #####*##
            *#######
            #####*##
            ###@####
             ###*##
            """)
        {
            Over = """
              ii
              ii
               ii
               ii
                ii
                ii
               ii
            """,
        },

        // Two cannons guard the narrow place between two fields.
        new("Snowball fight", "snow",
            "coin mitten bauble duck gingerbread ball gift crate teddy fir igloo", "candy snowman sled boat", """
             ##*##
            #####*#
            ###*###
            ######*
             #n*n#
              ###
              ###
             #####
            *#####*
            ###@###
            #*#####
             ##*##
            """),

        // Penguins ride around the pond, and everything else must wait for its turn.
        new("Penguin parade", "snow",
            "coin mitten candy duck gingerbread ball snowman gift sled crate fir", "bauble penguin teddy", """
             #*#####
            ###*#*###
            #BBBBBB#
            #B    B*
            #B    B#
            #BBBBBB#
            ##*#####
            *###@###
            ##*###*#
             ####*#
            """)
        {
            Over = """


             oooooo
             o....o
             o....o
             oooooo
            """,
        },

        // The start is on the summit: all the way down things grow, and so does the hole.
        new("Downhill", "snow",
            "coin bauble mitten gingerbread penguin ball gift crate teddy igloo house", "candy duck snowman sled fir", """
              ##@#
             *#####
             ##*##
              #####
               *###
              ######
             *######
            ###*####
            ######*##
            ##########
            *#######*#
             ######*#
            """),

        // Each igloo has its own island, and one ferry serves them both.
        new("Igloo neighbours", "snow",
            "coin candy mitten duck gingerbread ball snowman gift crate sled fir boat", "bauble penguin teddy igloo", """
             #*####
            ##*#####
            *##D####
             ##*##


             ###*##
            ##*#####
            #*##D###
            ##*#####
             ##@##*
            """)
        {
            Over = """




              ppp
              PPP
            """,
        },

        // Two doors of a calendar hide the presents that the level is about.
        new("Little doors", "snow",
            "coin mitten candy duck penguin ball snowman crate sled teddy", "bauble gingerbread gift fir", """
            #*#####
            ##*####
            *#####*
            ##.#.##
            ###*###
            ###*##*
            #######
            #*#@###
            ###*###
            """)
        {
            Over = """



              C.D
            """,
            Locks = "C 12 bauble gives 9 gift 4 duck, D 30 bauble gives 9 gift 5 mitten",
        },

        // Nobody loses here: it snows coins.
        new("Silver snow", "snow", "coin coin_m coin_l", "", """
              y0y
             y2y2y
             0y3y0
             y0@0y
             0y3y0
             y2y2y
              y0y
            """)
        { IsBonus = true, Pressure = 1.6f },

        // A fir as large as the screen, with what hangs on it: up from its trunk to the star.
        new("The great fir", "snow",
            "coin mitten candy duck penguin ball snowman gift crate teddy boat igloo", "bauble gingerbread sled fir", """
                 *
                ###
               ####
              ##*###
                ###
              #####*
             ########
            *#########
               *###
             ######*#
            ######*###
            ###*#######
                ##
                #@#
                #*#
            """),

        // The rink is smooth, and there are bombs around it.
        new("Ice rink", "snow",
            "coin candy gingerbread duck ball gift crate sled teddy", "mitten penguin snowman fir", """
              #*####
             b##*###b
            ##########
            *########*
            #######*##
            #####*####
            b#*######b
             ###@*###
              ####*#
            """)
        {
            Over = """


              iiiiii
              iiiiii
              iiiiii
              iiiiii
            """,
        },

        // Carts wait beside the lanes for whoever unloads them.
        new("Sleigh bells", "snow",
            "coin bauble mitten gingerbread duck ball snowman gift crate teddy", "candy penguin sled fir", """
             #*####
            ##*#####
            #c#c#c##
            *#####*#
            ######*#
            #c#c#c##
            ####*###
            ####@##*
            #####*#
             ###*#
            """)
        {
            Over = """



            .>>>>>>.


            .<<<<<<.
            """,
        },

        // The snow melts from below: first mud, then ice, then firm ground again.
        new("Thaw", "snow",
            "coin bauble candy penguin duck ball gift crate sled barrel fir igloo", "mitten gingerbread snowman teddy boat", """
             ##*###
            *######
            ###*####
            ######*#
            #####*##
            #####*##
            ########
            #####*##
            ###@##*#
             ###*##
            """)
        {
            Over = """



            iiiiiiii
            .iiiiii

            mmmmm.mm
            """,
        },

        // Everything slides towards the player, and back up only goes who is quick.
        new("Avalanche", "snow",
            "coin mitten candy penguin duck ball snowman gift crate sled teddy fir boat", "bauble gingerbread boat", """
             #*#####
            ##*#####
            ###*####
            #####*##
            ########
            ##*#####
            *######*
            ########
            ###@#*##
             ###*##
            """)
        {
            Over = """

             v  v  v
             v  v  v
             v  v  v
             v  v  v
             v  v  v
            """,
        },

        // One hedge after the other: what lies before the first opens it, and so on.
        new("Two frozen gates", "snow",
            "coin candy mitten duck penguin ball snowman crate sled teddy fir igloo", "bauble gingerbread gift boat", """
             #D##D#
            ##D#D##
            *##C###
             #####
            #C#*#C#
            ##C#C##
            *##C##*
             #####
            #B#*#B#
            *##A##*
            #A#@#A#
            ##B#B##
             *#A#*
            """)
        {
            Over = """



             BBBBB



             AAAAA
            """,
            Locks = "A 14 bauble, B 16 gingerbread",
        },

        // All that winter knows, and a carousel at its end.
        new("Winter fair", "snow",
            "coin candy duck penguin ball snowman gift crate sled teddy fir boat car igloo van house fountain", "mitten gingerbread boat carousel", """
              5665
             457754
             4588C5
             C3885n4
             n4C53#
              434C4
             #33C332
             2*32#32
             #212232
             *1#b1*1#
            ##*1#1#1
            *#1@##b#
            #####*##
            GG#*##*
            GG###*
            """)
        {
            Over = """







             iiiiii
            """,
        },
    ];
}
