<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" tiledversion="1.8.2" name="River bank" tilewidth="64" tileheight="64" tilecount="3" columns="3">
 <image source="Pictures/river-bank-view.png" width="192" height="64"/>
 <tile id="0">
  <properties>
   <property name="id" value="planks_a"/>
  </properties>
 </tile>
 <tile id="1">
  <properties>
   <property name="id" value="planks_b"/>
  </properties>
 </tile>
 <tile id="2">
  <properties>
   <property name="id" value="bank_stone"/>
  </properties>
 </tile>
</tileset>
