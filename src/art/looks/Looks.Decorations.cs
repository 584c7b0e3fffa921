namespace Wendmoor.Art;

public static partial class Looks
{
    static readonly Dictionary<string, Look> decorations = new()
    {
        ["potted_fern"] = Greenery.Fern, ["round_shrub"] = Greenery.Shrub, ["rubber_plant"] = Greenery.RubberPlant, ["lab_cactus"] = Greenery.Cactus,
        ["tulip_bed"] = Greenery.Tulips, ["sunflower_row"] = Greenery.Sunflowers, ["rose_arch"] = Greenery.RoseArch, ["orchid_case"] = Greenery.Orchids,
        ["lemon_tree"] = Greenery.Lemons, ["herb_spiral"] = Greenery.Herbs, ["willow"] = Greenery.Willow, ["cherry_avenue"] = Greenery.Cherries,
        ["kite_tree"] = Greenery.KiteTree, ["hedge_maze"] = Greenery.Maze,

        ["wooden_bench"] = Seats.WoodenBench, ["garden_bench"] = Seats.GardenBench, ["reading_corner"] = Seats.ReadingCorner, ["armchair_pair"] = Seats.Armchairs,
        ["garden_swing"] = Seats.Swing, ["picnic_table"] = Seats.Picnic, ["grand_piano"] = Seats.Piano,

        ["bird_bath"] = Waterworks.BirdBath, ["bubble_column"] = Waterworks.BubbleColumn, ["fish_tank"] = Waterworks.FishTank, ["duck_pond"] = Waterworks.Pond,
        ["frog_fountain"] = Waterworks.FrogFountain, ["crystal_fountain"] = Waterworks.CrystalFountain, ["indoor_waterfall"] = Waterworks.Waterfall,

        ["garden_gnome"] = Figures.Gnome, ["stone_owl"] = Figures.Owl, ["friendly_skeleton"] = Figures.Skeleton, ["founder_bust"] = Figures.Founder,
        ["robot_gardener"] = Figures.Robot, ["carousel_horse"] = Figures.Horse, ["marble_lion"] = Figures.Lion, ["string_quartet"] = Figures.Quartet,

        ["patio_lantern"] = Things.Lantern, ["umbrella_stand"] = Things.Umbrellas, ["water_cooler"] = Things.WaterCooler, ["grandfather_clock"] = Things.GrandfatherClock,
        ["toy_chest"] = Things.ToyChest, ["jukebox"] = Things.Jukebox, ["tea_trolley"] = Things.TeaTrolley, ["sundial"] = Things.Sundial,
        ["balloon_arch"] = Things.BalloonArch, ["pinboard"] = Things.Pinboard, ["bamboo_screen"] = Things.BambooScreen, ["gallery_wall"] = Things.Gallery,
        ["ice_cream_cart"] = Things.IceCream, ["croquet_lawn"] = Things.Croquet,

        ["flask_shelf"] = Science.FlaskShelf, ["telescope"] = Science.Telescope, ["weather_station"] = Science.WeatherStation, ["plotter_desk"] = Science.PlotterDesk,
        ["periodic_wall"] = Science.Elements, ["model_volcano"] = Science.Volcano, ["giant_microscope"] = Science.GiantMicroscope,

        ["moon_gate"] = Follies.MoonGate, ["clock_tower"] = Follies.ClockTower, ["tea_house"] = Follies.TeaHouse, ["glass_house"] = Follies.GlassHouse,
        ["observatory"] = Follies.Observatory,

        // Scenery that the player can remove
        ["pond"] = Waterworks.OvergrownPond, ["scenery_weeds"] = Follies.Weeds, ["scenery_stump"] = Follies.Stump, ["scenery_crates"] = Follies.Crates,
    };
}
