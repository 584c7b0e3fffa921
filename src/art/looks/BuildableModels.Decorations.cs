namespace Wendmoor.Art;

public static partial class BuildableModels
{
    static readonly Dictionary<string, BuildableModel> decorations = new()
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

        ["patio_lantern"] = OtherDecorations.Lantern, ["umbrella_stand"] = OtherDecorations.Umbrellas, ["water_cooler"] = OtherDecorations.WaterCooler, ["grandfather_clock"] = OtherDecorations.GrandfatherClock,
        ["toy_chest"] = OtherDecorations.ToyChest, ["jukebox"] = OtherDecorations.Jukebox, ["tea_trolley"] = OtherDecorations.TeaTrolley, ["sundial"] = OtherDecorations.Sundial,
        ["balloon_arch"] = OtherDecorations.BalloonArch, ["pinboard"] = OtherDecorations.Pinboard, ["bamboo_screen"] = OtherDecorations.BambooScreen, ["gallery_wall"] = OtherDecorations.Gallery,
        ["ice_cream_cart"] = OtherDecorations.IceCreamCart, ["croquet_lawn"] = OtherDecorations.Croquet,

        ["flask_shelf"] = Science.FlaskShelf, ["telescope"] = Science.Telescope, ["weather_station"] = Science.WeatherStation, ["plotter_desk"] = Science.PlotterDesk,
        ["periodic_wall"] = Science.PeriodicTable, ["model_volcano"] = Science.Volcano, ["giant_microscope"] = Science.GiantMicroscope,

        ["moon_gate"] = BuildingsAndClutter.MoonGate, ["clock_tower"] = BuildingsAndClutter.ClockTower, ["tea_house"] = BuildingsAndClutter.TeaHouse, ["glass_house"] = BuildingsAndClutter.GlassHouse,
        ["observatory"] = BuildingsAndClutter.Observatory,

        // Scenery that the player can remove
        ["pond"] = Waterworks.OvergrownPond, ["scenery_weeds"] = BuildingsAndClutter.Weeds, ["scenery_stump"] = BuildingsAndClutter.Stump, ["scenery_crates"] = BuildingsAndClutter.Crates,
    };
}
