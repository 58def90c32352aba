<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" tiledversion="1.8.2" name="Landscape" tilewidth="832" tileheight="742" tilecount="19" columns="0">
 <grid orientation="orthogonal" width="1" height="1"/>
 <tile id="0">
  <properties>
   <property name="picture" value="scenes@bridge"/>
  </properties>
  <image width="192" height="104" source="../../Art/scenes/bridge.svg"/>
 </tile>
 <tile id="1">
  <properties>
   <property name="picture" value="scenes@forest-floor"/>
  </properties>
  <image width="512" height="512" source="../../Art/scenes/forest-floor.svg"/>
 </tile>
 <tile id="2">
  <properties>
   <property name="picture" value="scenes@lake"/>
  </properties>
  <image width="512" height="512" source="../../Art/scenes/lake.svg"/>
 </tile>
 <tile id="3">
  <properties>
   <property name="picture" value="scenes@meadow"/>
  </properties>
  <image width="192" height="160" source="../../Art/scenes/meadow.svg"/>
 </tile>
 <tile id="4">
  <properties>
   <property name="picture" value="scenes@river-light"/>
  </properties>
  <image width="64" height="64" source="../../Art/scenes/river-light.svg"/>
 </tile>
 <tile id="5">
  <properties>
   <property name="picture" value="scenes@shore"/>
  </properties>
  <image width="512" height="128" source="../../Art/scenes/shore.svg"/>
 </tile>
 <tile id="6">
  <properties>
   <property name="picture" value="scenes@stream-1"/>
  </properties>
  <image width="512" height="742" source="../../Art/scenes/stream-1.svg"/>
 </tile>
 <tile id="7">
  <properties>
   <property name="picture" value="scenes@stream-2"/>
  </properties>
  <image width="640" height="653" source="../../Art/scenes/stream-2.svg"/>
 </tile>
 <tile id="8">
  <properties>
   <property name="picture" value="scenes@stream-3"/>
  </properties>
  <image width="832" height="653" source="../../Art/scenes/stream-3.svg"/>
 </tile>
 <tile id="9">
  <properties>
   <property name="picture" value="scenes@stream-4"/>
  </properties>
  <image width="640" height="678" source="../../Art/scenes/stream-4.svg"/>
 </tile>
 <tile id="10">
  <properties>
   <property name="picture" value="scenes@trail"/>
  </properties>
  <image width="96" height="72" source="../../Art/scenes/trail.svg"/>
 </tile>
 <tile id="11">
  <properties>
   <property name="picture" value="tiles@bush"/>
  </properties>
  <image width="72" height="56" source="../../Art/tiles/bush.svg"/>
 </tile>
 <tile id="12">
  <properties>
   <property name="picture" value="tiles@fence"/>
  </properties>
  <image width="64" height="56" source="../../Art/tiles/fence.svg"/>
 </tile>
 <tile id="13">
  <properties>
   <property name="picture" value="tiles@flowers-patch"/>
  </properties>
  <image width="72" height="48" source="../../Art/tiles/flowers-patch.svg"/>
 </tile>
 <tile id="14">
  <properties>
   <property name="picture" value="tiles@reeds"/>
  </properties>
  <image width="56" height="72" source="../../Art/tiles/reeds.svg"/>
 </tile>
 <tile id="15">
  <properties>
   <property name="picture" value="tiles@rock"/>
  </properties>
  <image width="72" height="56" source="../../Art/tiles/rock.svg"/>
 </tile>
 <tile id="16">
  <properties>
   <property name="picture" value="tiles@tree-fir"/>
  </properties>
  <image width="64" height="88" source="../../Art/tiles/tree-fir.svg"/>
 </tile>
 <tile id="17">
  <properties>
   <property name="picture" value="tiles@tree-round"/>
  </properties>
  <image width="80" height="88" source="../../Art/tiles/tree-round.svg"/>
 </tile>
 <tile id="18">
  <properties>
   <property name="picture" value="tiles@tree-willow"/>
  </properties>
  <image width="96" height="96" source="../../Art/tiles/tree-willow.svg"/>
 </tile>
</tileset>
