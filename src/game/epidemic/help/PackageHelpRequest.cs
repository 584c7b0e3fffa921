using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Epidemic;

/// <summary>A box for which its owner asks friends.</summary>
[DynamoDBTable("PackageHelpRequest")]
public sealed class PackageHelpRequest : Plea
{
    /// <summary>The box's number. Each outbreak begins with 0 again.</summary>
    [DynamoDBRangeKey] public string BoxID = null!;

    [DynamoDBIgnore] public override string Place { get => BoxID; set => BoxID = value; }
}
