using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Epidemic;

/// <summary>A request for help with a box.</summary>
[DynamoDBTable("PackageHelpRequest")]
public sealed class PackageHelpRequest : Plea
{
    /// <summary>The number of the box. Each outbreak begins with 0 again.</summary>
    [DynamoDBRangeKey] public string BoxID = null!;

    [DynamoDBIgnore] public override string Place { get => BoxID; set => BoxID = value; }
}
